#include "engine/script/Garden.h"

#include <numeric>

#include "engine/core/time/Waits.h"

namespace Garden {

int Spot::Sum() const { return x + static_cast<int>(y * 2); }

Plant::Plant(std::string name) : Name(std::move(name)) {}
std::string Plant::Kind() const { return "plant"; }
std::string Plant::Describe() const { return Name + " the " + Kind(); }
int Plant::Over(int count) { return count; }
std::string Plant::Over(const std::string& text) { return "text " + text; }
float Plant::Over(float share) { return share * 2; }
int Plant::Over(int a, int b) { return a * b; }
void Plant::Fail() { throw std::out_of_range("no water"); }
bool Plant::Measure(float scale, int& height, std::string& unit) {
  height = static_cast<int>(static_cast<float>(_height) * scale), unit = "cm";
  return true;
}
Ref<Plant> Plant::Self() { return this; }
int Plant::Spread(Spot& spot, int& times) {
  spot.x += ++times;
  return spot.x;
}
Routine Plant::Grow(int steps) {
  for (int step = 0; step < steps; ++step) {
    ++_height;
    co_await NextFrame();
  }
}
std::string_view Plant::Label() const { return "plant"; }
int Plant::Height() const { return _height; }
void Plant::SetHeight(int height) { _height = height; }
void Plant::Outshine(Plant&) { Shed::Favourite = this; }
Plant* Plant::First() { return nullptr; }
int Plant::IncrementCount() { return ++Count; }
std::string Rose::Kind() const { return "rose"; }

Spot Shed::Make(int x) { return {x, 1.5f}; }
std::vector<Spot> Shed::MakeList(int count) { return std::vector<Spot>(count); }
int Shed::Total(const Table<std::string, Spot>& spots) {
  int total = 0;
  for (auto [name, spot] : spots) total += spot.Sum();
  return total;
}
int Shed::Total(const std::vector<Spot>& spots) {
  int total = 0;
  for (const Spot& spot : spots) total += spot.Sum();
  return total;
}
int Shed::CountBranches(const Branch& branch) {
  int count = 1;
  for (const Branch& child : branch.Children) count += CountBranches(child);
  return count;
}
int Shed::Sum(const std::vector<int>& leaves) { return std::accumulate(leaves.begin(), leaves.end(), 0); }
std::string Shed::Order(const Table<std::string, int>& table) {
  std::string order;
  for (auto [key, value] : table) order += key + std::to_string(value);
  return order;
}
Shared<Seed> Shed::Keep(Shared<Seed> seed) { return Kept = std::move(seed); }
std::string Shed::NameOf(Plant* plant) { return plant ? plant->Name : "none"; }
void Shed::Raise(const Callback<void(Event*)>& listener) {
  Rain rain;
  listener(&rain);
}
void Shed::Tell(const Callback<void(const Event&)>& listener) { listener(Rain()); }
Callback<int(int)> Shed::Doubler() {
  return [](int n) { return n * 2; };
}
int Shed::Apply(const Callback<int(int)>& f, int value) { return f(value); }
bool Shed::Same(const Callback<void()>& a, const Callback<void()>& b) { return a == b; }
int Shed::Visit(std::shared_ptr<IVisitor> visitor) {
  int answer = visitor->OnVisit("fox", 7);
  visitor->OnLeave();
  return answer;
}
bool Shed::SameVisitor(std::shared_ptr<IVisitor> a, std::shared_ptr<IVisitor> b) { return a == b; }
void Shed::AddRegular(Ref<IVisitor> visitor) { Regulars.push_back(visitor); }
void Shed::RemoveRegular(Ref<IVisitor> visitor) { std::erase(Regulars, visitor); }
std::unique_ptr<Plant> Shed::Give() { return std::make_unique<Rose>(); }

}  // namespace Garden
