#include "tools/content/Neighbours.h"

#include <set>

#include "engine/core/Log.h"
#include "engine/files/text/Pattern.h"
#include "engine/files/text/Text.h"

namespace content {
namespace {

using Record = SheetTable::Record;

constexpr double FarAbove = 5;  // reports numbers above 5 times the largest neighbour; most have an extra zero
// Reports numbers below 1/8 of the smallest neighbour. This limit is wider than FarAbove, because the first numbers of
// a column are often small.
constexpr double FarBelow = 8;
constexpr int Near = 3;  // rows above and below a number that count as its neighbours
// WarnIfLargestIsFirst() warns about a group of rows that begins with its largest number. It only does so if the
// numbers increase in at least this many other groups.
constexpr int FewestGrowing = 3;

struct Number {
  double value;
  const Record* record;
  int rows = 1;
};
using Numbers = std::vector<Number>;

std::vector<std::string> NumbersIn(const std::string& text) {
  static const Pattern One(R"((?<![\w.])-?\d+(\.\d+)?(?![\w.]))");
  std::vector<std::string> numbers;
  if (std::ranges::any_of(text, [](unsigned char c) { return std::isdigit(c) != 0; }))
    for (const Pattern::Match& match : One.FindAll(text)) numbers.push_back(match.Text());
  return numbers;
}

/// True for explanations such as "{BonusItemInfo}" and "{PlayerType}": the column's numbers are then ids.
bool IsIdColumn(const std::string& explanation) {
  const size_t form = explanation.find('{');
  return form != explanation.npos && std::isupper(static_cast<unsigned char>(explanation[form + 1])) != 0;
}

class Column {
 public:
  Column(const SheetTable& table, size_t at) : _table(table), _at(at), _name(table.columns[at]) {
    const bool isNamed = IsIdColumn(ExplanationOf(at));
    const bool isCounted = at > 0 && !isNamed && IsIdColumn(ExplanationOf(at - 1));
    const std::vector<std::string> explained = NumbersIn(ExplanationOf(at));
    for (const Record& record : table.records) {
      const std::vector<std::string> numbers = NumbersIn(record.cells[at]);
      const std::string counted = isCounted ? record.cells[at - 1] : "";
      for (size_t place = 0; place < numbers.size(); ++place)
        if (const double value = std::abs(TryParse<double>(numbers[place]).value_or(0));
            value != 0 && !std::ranges::count(explained, numbers[place]))
          Add(_kinds[KeyOfComparableNumbers(record, place, numbers.size(), counted)], {value, &record});
    }
    for (const auto& [kind, numbers] : _kinds)
      if (!isNamed) CheckForOutliers(numbers);
    WarnIfLargestIsFirst();
  }

 private:
  /// Adds a number. Rows with the same first cell and the same number, such as three styles at one price, count once.
  static void Add(Numbers& numbers, const Number& number) {
    const bool isRepeated = !numbers.empty() && numbers.back().value == number.value &&
                            numbers.back().record->cells.front() == number.record->cells.front();
    if (isRepeated)
      ++numbers.back().rows;
    else
      numbers.push_back(number);
  }

  std::string ExplanationOf(size_t column) const {
    return column < _table.explanations.size() ? _table.explanations[column] : "";
  }

  /// Returns a key. Only numbers with the same key are compared with each other. If `counted` (the cell in the column
  /// before) names the items that are counted here, the key is the item. Otherwise the key contains the text around the
  /// number, as in "Level-Acc,2".
  std::string KeyOfComparableNumbers(const Record& record, size_t place, size_t count,
                                     const std::string& counted) const {
    if (const std::vector<std::string> items = Split(counted, ','); !counted.empty() && items.size() == count)
      return items[place];
    std::string words;
    for (char c : record.cells[_at])
      if (!std::isdigit(static_cast<unsigned char>(c)) && c != '.') words += c;
    return Format("{0} {1} {2} {3}", counted, words, place, count);
  }

  void CheckForOutliers(const Numbers& numbers) {
    for (int at = 0; at < std::ssize(numbers); ++at) {
      Numbers near;
      int rows = 0;
      for (int other = std::max(at - Near, 0); other <= at + Near && other < std::ssize(numbers); ++other)
        if (other != at) {
          near.push_back(numbers[other]);
          rows += numbers[other].rows;
        }
      if (rows < Near) continue;
      const auto [least, most] = std::ranges::minmax(near, {}, &Number::value);
      const double usual = most.value / least.value;  // if the neighbours differ a lot, this number may too
      if (numbers[at].value >= most.value * std::max(FarAbove, usual) ||
          numbers[at].value * std::max(FarBelow, usual) < least.value)
        Warn(numbers[at], near, "the rows around it have");
    }
  }

  /// Splits the numbers into groups of neighbouring rows. A comment in the sheet starts a new group.
  std::vector<Numbers> RowGroups() const {
    std::vector<Numbers> groups;
    for (const auto& [kind, numbers] : _kinds)
      for (size_t at = 0; at < numbers.size(); ++at) {
        if (at == 0 || !AreInSameRowGroup(numbers[at - 1], numbers[at])) groups.emplace_back();
        groups.back().push_back(numbers[at]);
      }
    return groups;
  }

  /// Warns if exactly one group of rows begins with its largest number, although its other numbers are in order. Only
  /// warns if the numbers of at least FewestGrowing other groups increase.
  void WarnIfLargestIsFirst() {
    int growing = 0;
    std::vector<Numbers> strange;
    for (const Numbers& group : RowGroups()) {
      if (std::ssize(group) < Near || group.front().value == group.back().value) continue;
      const Numbers rest(group.begin() + 1, group.end());
      const bool restIsInOrder = std::ranges::is_sorted(rest, {}, &Number::value) ||
                                 std::ranges::is_sorted(rest, std::greater(), &Number::value);
      growing += std::ranges::is_sorted(group, {}, &Number::value);
      if (restIsInOrder && group[0].value > std::max(rest.front().value, rest.back().value)) strange.push_back(group);
    }
    if (growing >= FewestGrowing && strange.size() == 1)
      Warn(strange[0][0], {strange[0].begin() + 1, strange[0].end()},
           "the largest is last everywhere else. Here it is followed by");
  }
  bool AreInSameRowGroup(const Number& one, const Number& next) const {
    const auto rows = &*next.record - &*one.record;
    return one.record->file == next.record->file && next.record->line - one.record->line == rows;
  }

  void Warn(const Number& number, const Numbers& near, const char* why) {
    if (!_told.insert(number.record).second) return;
    std::string others;
    for (const Number& one : near) others += (others.empty() ? "" : ", ") + one.record->cells[_at];
    Log::Warning("{}: {}: {} has {}, but {} {}. Is that intended?", number.record->Place(), _name,
                 number.record->cells.front(), number.record->cells[_at], why, others);
  }

  const SheetTable& _table;
  const size_t _at;
  const std::string& _name;
  Table<std::string, Numbers> _kinds;
  std::set<const Record*> _told;
};

}  // namespace

void WarnOfOutliers(const std::vector<SheetTable>& tables) {
  for (const SheetTable& table : tables)
    for (size_t at = 1; at < table.columns.size() && !table.IsOfTexts(); ++at)  // the first column has the rows' names
      if (static_cast<int>(at) != table.noteColumn - 1)  // the column before the notes has mixed values
        Column(table, at);
}

}  // namespace content
