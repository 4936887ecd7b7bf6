// Operations of every kind that scripts replace, for the tests of the build's guards.
#pragma once
#include "engine/core/objects/Component.h"

namespace Cottages {

struct Guest {
  std::string Name;
  int Nights = 1;
};

class Cottage : public Component {
 public:
  struct Room {
    int Beds = 2;
    int Places() const;
  };

  Cottage();
  explicit Cottage(int rooms, const std::string& name = "x,(y)");

  PROPERTY int Rooms() const;
  void SetRooms(int rooms);
  static int Twice(int n);
  int Price(int nights) const;
  int Price(const std::string& season) const;
  int Price(int nights, int guests = 2);
  const std::vector<Guest>& Guests() const;
  std::vector<std::string> Names() const;
  Cottage& Neighbour();
  Callback<int(int)> Discount(Callback<int(int)> base);
  std::shared_ptr<Guest> Owner() const;
  std::unique_ptr<Guest> Change(std::unique_ptr<Guest> guest);
  void Measure(int& width, std::string& unit) const;
  int Unnamed(int, const std::string&);
  virtual std::string Describe() const;
  Routine Clean(int rooms);
  Routine CleanTwice(int rooms);
  int CallsOthers();

  std::vector<Guest> guests{{"Ada", 3}};
  std::string log;

 private:
  int Secret(int x);
  int _rooms = 5;
};

class Mansion : public Cottage {
 public:
  std::string Describe() const override;
};

}  // namespace Cottages
