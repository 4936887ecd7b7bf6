#include "engine/types/Cottage.h"

#include "engine/core/time/Waits.h"

namespace {
struct Helper {  // not declared in a header, so scripts can't override it
  int Out(int x);
};
int Helper::Out(int x) { return x; }
}  // namespace

namespace Cottages {

Cottage::Cottage() : guests{{"Bo", 1}, {"Cy", 2}}, log("{") { _rooms = 2; }
Cottage::Cottage(int rooms, const std::string& name)
    : log([&] {
        if (rooms) return name + "}";
        return name;
      }()),  // a "{" in a comment must not confuse the build's parser
      _rooms{rooms} {
  if (rooms < 0) return;
  log += '{';
}
int Cottage::Room::Places() const { return Beds * 2; }
int Cottage::Rooms() const { return _rooms; }
void Cottage::SetRooms(int rooms) { _rooms = rooms; }
int Cottage::Twice(int n) { return n * 2; }
int Cottage::Price(int nights) const { return nights * 10; }
int Cottage::Price(const std::string& season) const { return static_cast<int>(season.size()); }
int Cottage::Price(int nights, int guests) { return nights * guests; }
auto Cottage::Guests() const -> const std::vector<Guest>& { return guests; }
std::vector<std::string> Cottage::Names() const {
  std::vector<std::string> names;
  for (const Guest& guest : guests) names.push_back(guest.Name);
  return names;
}
Cottage& Cottage::Neighbour() { return *this; }
Callback<int(int)> Cottage::Discount(Callback<int(int)> base) {
  return [base](int price) { return base(price) - 1; };
}
std::shared_ptr<Guest> Cottage::Owner() const { return std::make_shared<Guest>(guests.front()); }
std::unique_ptr<Guest> Cottage::Change(std::unique_ptr<Guest> guest) { return guest; }
void Cottage::Measure(int& width, std::string& unit) const { width = 7, unit = R"x({"m": "}) /* " )x"; }
int Cottage::Unnamed(int, const std::string&) { return 1'000; }
std::string Cottage::Describe() const { return "cottage"; }
Routine Cottage::Clean(int rooms) {
  auto one = [](Cottage* cottage, std::string what) -> Routine {
    co_await NextFrame();
    cottage->log += what;
  };
  for (int i = 0; i < rooms; ++i) co_await one(this, "*");
}
Routine Cottage::CleanTwice(int rooms) { return Clean(rooms * 2); }
int Cottage::CallsOthers() {
  struct Count {
    int& n;
    ~Count() { ++n; }
  } count{_rooms};
  SetRooms(AddPrivately(1));
  return _rooms;
}
int Cottage::AddPrivately(int x) { return x + Helper().Out(1); }
Mansion::Mansion() = default;
std::string Mansion::Describe() const { return "grand " + Cottage::Describe(); }

}  // namespace Cottages
