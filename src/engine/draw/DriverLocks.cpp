#include <pthread.h>

#include <ctime>

#if !__has_feature(thread_sanitizer)  // which has one of its own
/// Mesa's software rasteriser frees the fence of a picture that is painted, while the last of its painting threads may
/// have still to unlock it. One that loses the processor there would write into memory of others. The program's own
/// definition goes before that of the library, for drivers, too, and waits until the lock is free. There is nothing
/// else to do: locks hold no memory.
extern "C" int pthread_mutex_destroy(pthread_mutex_t* lock) noexcept {
  timespec latest;  // for whoever destroys what he holds himself
  clock_gettime(CLOCK_REALTIME, &latest);
  ++latest.tv_sec;
  const int refusal = pthread_mutex_timedlock(lock, &latest);
  return refusal ? refusal : pthread_mutex_unlock(lock);
}
#endif
