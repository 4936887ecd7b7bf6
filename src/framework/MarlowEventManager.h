#pragma once
#include "engine/core/Always.h"
#include "framework/MarlowGameEvent.h"

namespace MarlowFramework {

/// The process-wide bus: an event reaches the listeners of exactly its class, in the order in which they subscribed.
/// Listeners are operations of tracked objects; a plain closure can be removed only by a kept copy.
class MarlowEventManager : public Tracked {
 public:
  PROPERTY static Always<MarlowEventManager> instance() {
    static auto* bus = new MarlowEventManager;  // outlives everything that raises on the way out
    return bus;
  }

  /// Listen(this, &NightControl::OnNightOpen) hears the event that the operation takes, until the object is gone.
  template <class L, class C, class T>
  static void Listen(L* listener, void (C::*operation)(const T&)) {
    instance()->AddListener<T>({listener, operation});
  }
  /// Only for who must fall silent earlier.
  template <class L, class C, class T>
  static void StopListening(L* listener, void (C::*operation)(const T&)) {
    instance()->RemoveListener<T>({listener, operation});
  }

  /// With igoreExist the earlier listeners of T fall silent, though each still has to be removed before it can come
  /// back.
  template <class T>
  void AddListener(const engine::Callback<void(const T&)>& del, bool igoreExist = false) {
    auto old = std::static_pointer_cast<ListOf<T>>(delegates.Get(&typeid(T)));
    if (old && old->Find(del) >= 0) return;
    auto list = MakeRecycled<ListOf<T>>();
    if (old) {
      for (const auto& entry : old->entries)
        if (entry.listener.Alive()) list->entries.push_back({entry.listener, entry.heard && !igoreExist});
    }
    list->entries.push_back({del, true});
    delegates.Set(&typeid(T), std::move(list));
  }

  template <class T>
  void RemoveListener(const engine::Callback<void(const T&)>& del) {
    auto old = std::static_pointer_cast<ListOf<T>>(delegates.Get(&typeid(T)));
    int at = old ? old->Find(del) : -1;
    if (at < 0) return;
    if (old->entries.size() == 1) {
      delegates.Remove(&typeid(T));
      return;
    }
    auto list = MakeRecycled<ListOf<T>>(*old);
    list->entries.erase(list->entries.begin() + at);
    delegates.Set(&typeid(T), std::move(list));
  }

  /// Reaches the listeners of T, whatever the event's own class is. Each has its own border: the error of one is
  /// logged, and the others still hear.
  template <class T>
  void Raise(const T& e) {
    RaiseAs(&typeid(T), e);
  }
  /// For an event whose class is known only while the game runs: reaches the listeners of its own class.
  void Raise(const MarlowGameEvent& e);
  void Clear();

 private:
  using Topic = const std::type_info*;  // one a class, for the game is one program
  /// Never changed once it is in force: a raise that is under way goes on with the list it began with.
  struct List {
    virtual ~List() = default;
    virtual void Raise(const MarlowGameEvent& e) const = 0;
    virtual size_t Count() const = 0;
  };
  template <class T>
  struct ListOf : List {
    struct Entry {
      engine::Callback<void(const T&)> listener;
      bool heard;
    };
    int Find(const engine::Callback<void(const T&)>& del) const {
      for (size_t at = 0; at < entries.size(); ++at)
        if (entries[at].listener == del) return static_cast<int>(at);
      return -1;
    }
    void Raise(const MarlowGameEvent& e) const override {
      for (const Entry& entry : entries) {
        if (!entry.heard) continue;
        try {
          entry.listener(static_cast<const T&>(e));
        } catch (...) {
          ReportError(entry.listener.Text());
        }
      }
    }
    size_t Count() const override { return entries.size(); }
    RecycledList<Entry> entries;
  };
  void RaiseAs(Topic topic, const MarlowGameEvent& e);

  Table<Topic, std::shared_ptr<List>> delegates;
};

}  // namespace MarlowFramework
