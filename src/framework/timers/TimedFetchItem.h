#pragma once

/// A value that is worked out anew after some time, on whatever clock its user passes in.
template <class T>
class TimedFetchItem {
 public:
  explicit TimedFetchItem(float interval) : _fetchInterval(interval) {}

  bool NeedFetch(double currentTime) const { return !HasFetchedNewValue && nextFetchTime < currentTime; }
  /// Keeps the value until Reset.
  void Fetch(T itemNewValue, double) {
    item = std::move(itemNewValue);
    HasFetchedNewValue = true;
  }
  /// Keeps the value for one interval.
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
