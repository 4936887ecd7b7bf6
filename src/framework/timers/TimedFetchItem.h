#pragma once

/// A cached value that expires after some time. The caller passes the current time, from any clock.
template <class T>
class TimedFetchItem {
 public:
  explicit TimedFetchItem(float interval) : _fetchInterval(interval) {}

  bool NeedFetch(double currentTime) const { return !HasFetchedNewValue && nextFetchTime < currentTime; }
  /// Stores a value that stays valid until Reset().
  void Fetch(T itemNewValue, double) {
    item = std::move(itemNewValue);
    HasFetchedNewValue = true;
  }
  /// Stores a value that stays valid for one interval.
  void FetchWithoutStop(T itemNewValue, double currentTime) {
    item = std::move(itemNewValue);
    nextFetchTime = currentTime + _fetchInterval;
  }
  void Reset(double currentTime) {
    HasFetchedNewValue = false;
    item = T{};
    nextFetchTime = currentTime + _fetchInterval;
  }

  double nextFetchTime = 0;
  T item{};
  bool HasFetchedNewValue = false;

 private:
  float _fetchInterval;
};
