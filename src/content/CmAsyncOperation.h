#pragma once

/// An asset that is being loaded. One that was there already is done at once; one that cannot be loaded is none.
template <class T>
using CmAsyncOperation = Task<Asset<T>>;
