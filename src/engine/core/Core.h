// The headers of core/ that every room stands on.
#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Border.h"
#include "engine/core/Callback.h"
#include "engine/core/Maths.h"
#include "engine/core/Table.h"
#include "engine/core/Tracked.h"
#include "engine/core/TypeInfo.h"
#include "engine/core/Values.h"
