#include "home/story/persons/PersonManager.h"

#include "home/story/drawables/LinkObject.h"

// TODO: a pooled prop goes back to its pool.
void PersonManager::DespawnLinkObject(Ref<LinkObject> linkObj) { linkObj->OnDespawned(); }
