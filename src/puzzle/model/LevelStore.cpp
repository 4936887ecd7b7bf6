/*
 * Ends the level's objects, one alone or all together.
 */
#include "puzzle/model/LevelStore.h"

void LevelStore::Discard(const Tracked* thing) {
  auto& things = Instance()->_objects;
  auto found = std::find_if(things.rbegin(), things.rend(), [thing](auto& kept) { return kept.get() == thing; });
  // base() points one place past the found object, hence std::next().
  if (found != things.rend()) things.erase(std::next(found).base());
}

void LevelStore::Destroy() {
  for (auto& thing : _objects) thing->MarkDestroyed();
  SimpleSingleton::Destroy();
}
