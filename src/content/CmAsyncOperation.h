#pragma once

/// An asset that is loaded asynchronously. If the asset is cached, the task is done immediately. If it can't be loaded,
/// the result is null.
template <class T>
using CmAsyncOperation = Task<Asset<T>>;
