#pragma once

// What the editors offer for a parameter, and how a value is called. Each stands on the parameter's own object.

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
