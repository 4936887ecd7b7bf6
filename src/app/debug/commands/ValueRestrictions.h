#pragma once

// These components describe the allowed values of a test command's parameter, and their names. They are on the object
// `valueRestriction` of the parameter.

class GFBoolDefinition : public Component {
 public:
  std::string trueName, falseName;
};

class GFLongList : public Component {
 public:
  struct Pair {
    std::string name;
    int64_t value = 0;
  };
  std::vector<Pair> LongList;
};

class GFDoubleList : public Component {
 public:
  struct Pair {
    std::string name;
    double value = 0;
  };
  std::vector<Pair> DoubleList;
};

class GFStringList : public Component {
 public:
  struct Pair {
    std::string name;
    std::string value;
  };
  std::vector<Pair> StringList;
};

class GFLongRange : public Component {
 public:
  int64_t minValue = 0, maxValue = 0;
};

class GFDoubleRange : public Component {
 public:
  double minValue = 0, maxValue = 0;
};
