#pragma once
#include "framework/SimpleSingleton.h"

// TODO: fetches packs in the background while the player is at home.
class SilentDownloader : public SimpleSingleton<SilentDownloader> {};
