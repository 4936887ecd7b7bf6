#pragma once
#include "engine/core/Random.h"
#include "engine/core/time/Clock.h"
#include "framework/timers/LazySequence.h"

/// Common loops over containers. A parameter of type L (a list) needs size() and []. A parameter of type S (a sequence)
/// only needs begin() and end(). Lists are read by index, so elements that a callback appends are visited, too.
class ListUtility {
  template <class L>
  using Element = std::remove_cvref_t<decltype(*std::declval<const L&>().begin())>;

 public:
  /// Returns the numbers from start to end - 1.
  static std::vector<int> CreateIntList(int start, int end) {
    std::vector<int> list(Count(start, end));
    for (int& number : list) number = start++;
    return list;
  }
  static std::vector<int> CreateIntList(int value, int start, int end) {
    return std::vector<int>(Count(start, end), value);
  }

  template <class S>
  static std::vector<Element<S>> ToListCustom(const S& list) {
    std::vector<Element<S>> made;
    for (const auto& item : list) made.push_back(item);
    return made;
  }
  template <class S>
  static std::vector<Element<S>> ToArrayCustom(const S& list) {
    return ToListCustom(list);
  }

  template <class L, class F>
  static void ForEach(L&& list, F handler) {
    for (size_t at = 0; at < list.size(); ++at) {
      Element<std::remove_cvref_t<L>> item = list[at];  // a copy, because the handler may append to the list
      handler(item);
    }
  }
  template <class S, class F>
  static void ForEachCustom(S&& list, F handler) {
    for (auto&& item : list) handler(item);
  }
  /// Calls the handler with the first element, if the list is not empty.
  template <class T, class F>
  static void DoWhenFirstExist(std::vector<T>& list, F handler) {
    if (!list.empty()) handler(list[0]);
  }
  template <class L>
  static void FillElements(L& list, const Element<L>& element) {
    std::fill(list.begin(), list.end(), Element<L>(element));
  }
  template <class T, class L>
  static void AddElementsToList(std::vector<T>& listDst, const L& listSrc) {
    listDst.insert(listDst.end(), listSrc.begin(), listSrc.end());
  }
  /// Removes null entries. References to destroyed objects stay in the list.
  template <class T>
  static void RemoveAllNull(std::vector<T>& list) {
    std::erase_if(list, [](const T& item) {
      if constexpr (requires { item.Key(); })
        return item.Key() == 0;
      else if constexpr (requires { item.Held(); })
        return item.Held() == nullptr;
      else
        return item == nullptr;
    });
  }

  /// Returns the results of the handler as a new list. If the handler returns void, only calls it for each element.
  template <class L, class F>
  static auto MapList(L&& list, F handler) {
    using U = std::remove_cvref_t<decltype(handler(list[0]))>;
    if constexpr (std::is_void_v<U>) {
      ForEach(list, handler);
    } else {
      std::vector<U> made;
      made.reserve(list.size());
      for (size_t at = 0; at < list.size(); ++at) made.push_back(handler(list[at]));
      return made;
    }
  }
  template <class L, class P>
  static std::vector<Element<L>> FilterList(const L& list, P pred) {
    std::vector<Element<L>> passed;
    for (size_t at = 0; at < list.size(); ++at)
      if (pred(list[at])) passed.push_back(list[at]);
    return passed;
  }
  /// Uses the first element as the initial value. Returns a default value if the list is empty.
  template <class L, class F>
  static Element<L> FoldList(const L& list, F func) {
    if (list.size() == 0) return {};
    Element<L> acc = list[0];
    for (size_t at = 1; at < list.size(); ++at) acc = func(std::move(acc), list[at]);
    return acc;
  }
  template <class L, class S, class F>
  static S FoldList(const L& list, S acc, F func) {
    for (size_t at = 0; at < list.size(); ++at) acc = func(std::move(acc), list[at]);
    return acc;
  }

  /// Returns the index of the first element that satisfies `pred`, or -1.
  template <class L, class P>
  static int Find(const L& list, P pred) {
    for (size_t at = 0; at < list.size(); ++at)
      if (pred(list[at])) return static_cast<int>(at);
    return -1;
  }
  template <class L, class P>
  static Element<L> FindFirstOrDefault(const L& list, P pred) {
    int at = Find(list, std::ref(pred));
    return at < 0 ? Element<L>{} : list[at];
  }
  template <class L, class P>
  static Element<L> FindLastOrDefault(const L& list, P pred) {
    for (size_t at = list.size(); at-- > 0;)
      if (pred(list[at])) return list[at];
    return {};
  }
  template <class S, class P>
  static Element<S> FirstOrDefaultCustom(const S& list, P pred) {
    for (const auto& item : list)
      if (pred(item)) return item;
    return {};
  }
  /// Returns the indexes of all elements that satisfy `pred`. `pred` is a function that returns bool, or a value to
  /// compare with.
  template <class L, class P>
  static std::vector<int> FindAllIndexes(const L& list, P pred) {
    std::vector<int> found;
    for (size_t at = 0; at < list.size(); ++at)
      if (Passes(pred, list[at])) found.push_back(static_cast<int>(at));
    return found;
  }
  /// Returns the largest element, or a default value if the list is empty. `comparison` returns a number below, equal
  /// to or above 0. If several elements are equal, returns the first.
  template <class L, class F>
  static Element<L> FindMaxItem(const L& list, F comparison) {
    return FindBest(list, [&](auto& best, auto& item) { return comparison(best, item) < 0; });
  }
  template <class L, class F>
  static Element<L> FindMinItem(const L& list, F comparison) {
    return FindBest(list, [&](auto& best, auto& item) { return comparison(best, item) > 0; });
  }
  template <class T>
  static T FirstOneOrDef(const std::vector<T>& list) {
    return list.empty() ? T{} : list.front();
  }
  template <class T>
  static T LastOneOrDef(const std::vector<T>& list) {
    return list.empty() ? T{} : list.back();
  }

  template <class L, class P>
  static bool IsAllElementsSatisfied(const L& list, P pred) {
    return Find(list, [&](const auto& item) { return !pred(item); }) < 0;
  }
  template <class S, class P>
  static bool IsAnyElementSatisfied(const S& list, P pred) {
    for (const auto& item : list)
      if (pred(item)) return true;
    return false;
  }
  /// Returns true if all elements are equal. Returns false for an empty list.
  template <class L>
  static bool IsAllElementsSame(const L& list) {
    return list.size() > 0 && IsAllElementsSatisfied(list, [&](const auto& item) { return item == list[0]; });
  }
  template <class L>
  static bool IsContainElement(const L& list, const Element<L>& element) {
    return Find(list, [&](const auto& item) { return item == element; }) >= 0;
  }
  template <class L, class M>
  static bool IsContainAllElements(const L& superList, const M& subList) {
    return IsAllElementsSatisfied(subList, [&](const auto& item) { return IsContainElement(superList, item); });
  }
  template <class L, class M>
  static bool IsEqualLists(const L& l1, const M& l2) {
    return std::equal(l1.begin(), l1.end(), l2.begin(), l2.end());
  }
  template <class L, class P>
  static int CountElements(const L& list, P pred) {
    int count = 0;
    ForEach(list, [&](const Element<L>& item) { count += Passes(pred, item); });
    return count;
  }
  template <class S>
  static int GetElementCount(const S& list) {
    return GetElementCount(list, [](const auto&) { return true; });
  }
  /// Returns how many elements satisfy `pred`. `pred` is a function that returns bool, or a value to compare with.
  template <class S, class P>
  static int GetElementCount(const S& list, P pred) {
    int count = 0;
    for (const auto& item : list) count += Passes(pred, item);
    return count;
  }

  template <class L, class M>
  static std::vector<Element<L>> IntersectList(const L& l1, const M& l2) {
    return FilterList(l1, [&](const auto& item) { return IsContainElement(l2, item); });
  }
  template <class L, class M>
  static std::vector<Element<L>> SubtractList(const L& l1, const M& l2) {
    return FilterList(l1, [&](const auto& item) { return !IsContainElement(l2, item); });
  }
  template <class T, class L>
  static void RemoveDifferenceSet(std::vector<T>& superList, const L& subList) {
    std::erase_if(superList, [&](const T& item) { return !IsContainElement(subList, item); });
  }

  /// Returns a random element of a list that must not be empty. Uses its own generator, seeded with the current time,
  /// so it doesn't affect replays.
  template <class L>
  static Element<L> RandomOne(const L& list) {
    return list.at(RandomIndex(list));
  }
  /// Returns a random element. If that equals `avoid`, returns the next element, even if it also equals `avoid`.
  /// Returns `fallback` if the list is empty.
  template <class L>
  static Element<L> RandomOneAvoid(const L& list, const Element<L>& avoid, const Element<L>& fallback) {
    if (list.size() == 0) return fallback;
    int at = RandomIndex(list);
    return list[at] == avoid ? list[(at + 1) % list.size()] : list[at];
  }

  // The functions below return lazy sequences: they do their work during iteration, and again in each loop. If `list`
  // is a variable, the result refers to it, so the variable must outlive the result.

  template <class S, class P>
  static auto FilterDelay(S&& list, P pred) {
    return Delay<Element<S>>([source = Keep<S>(list), pred]() -> LazyGenerator<Element<S>> {
      for (const auto& item : std::get<0>(source))
        if (pred(item)) co_yield item;
    });
  }
  template <class T>
  struct Indexed {
    int index;
    T item;
  };
  /// Returns the elements that satisfy `pred`, each with its index. `pred` gets only the element.
  template <class S, class P>
  static auto FilterDelayWithIndex(S&& list, P pred) {
    using T = Indexed<Element<S>>;
    return Delay<T>([source = Keep<S>(list), pred]() -> LazyGenerator<T> {
      int index = 0;
      for (const auto& item : std::get<0>(source)) {
        if (pred(item)) co_yield T{index, item};
        ++index;
      }
    });
  }
  template <class S, class F>
  static auto MapDelay(S&& list, F handler) {
    using U = std::remove_cvref_t<std::invoke_result_t<F, const Element<S>&>>;
    return Delay<U>([source = Keep<S>(list), handler]() -> LazyGenerator<U> {
      for (const auto& item : std::get<0>(source)) co_yield handler(item);
    });
  }
  /// Returns the elements of all sequences that `selector` returns, one after the other.
  template <class S, class F>
  static auto SelectManyCustom(S&& list, F selector) {
    using U = Element<std::remove_cvref_t<std::invoke_result_t<F, const Element<S>&>>>;
    return Delay<U>([source = Keep<S>(list), selector]() -> LazyGenerator<U> {
      for (const auto& item : std::get<0>(source)) {
        auto&& inner = selector(item);
        for (const auto& one : inner) co_yield one;
      }
    });
  }
  template <class T>
  static auto ToSingleIEnumerable(T o) {
    return Delay<T>([o]() -> LazyGenerator<T> { co_yield o; });
  }

 private:
  template <class L, class F>
  static Element<L> FindBest(const L& list, F isWorse) {
    auto best = std::max_element(list.begin(), list.end(), isWorse);
    return best == list.end() ? Element<L>{} : *best;
  }
  /// Returns the number of elements from `start` to `end`, without `end`. Throws if `end` is less than `start`.
  static size_t Count(int start, int end) {
    if (end < start) throw std::invalid_argument("a list cannot have fewer than no elements");
    return static_cast<size_t>(end) - start;
  }
  template <class P, class T>
  static bool Passes(const P& pred, const T& item) {
    if constexpr (std::is_invocable_v<const P&, const T&>)
      return pred(item);
    else
      return item == pred;
  }
  /// Returns 0 if the list is empty.
  template <class L>
  static int RandomIndex(const L& list) {
    return Random(Clock::MonotonicMilliseconds()).NextInt(0, static_cast<int>(list.size()));
  }
  template <class T, class Open>
  static LazySequence<T, Open> Delay(Open open) {
    return LazySequence<T, Open>(std::move(open));
  }
  /// If `list` is a variable, stores a reference to it. If it is a temporary value, moves it into the tuple.
  template <class S>
  static std::tuple<S> Keep(std::remove_reference_t<S>& list) {
    return std::tuple<S>(static_cast<S&&>(list));
  }
};
