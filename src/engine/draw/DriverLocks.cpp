#include <pthread.h>

#include <ctime>

#if !__has_feature(thread_sanitizer)  // the thread sanitizer has its own definition
/// Works around a race condition in Mesa's software rasteriser. When a frame is finished, the rasteriser destroys the
/// frame's mutex, although its last thread may not have unlocked it yet. That thread would then write to freed memory.
/// This definition replaces the one of the C library, for drivers too. It waits until the mutex is unlocked. There is
/// nothing to free, because a mutex owns no memory.
extern "C" int pthread_mutex_destroy(pthread_mutex_t* lock) noexcept {
  timespec latest;  // waiting ends at this time, a second from now, because the caller itself may hold the lock
  clock_gettime(CLOCK_REALTIME, &latest);
  ++latest.tv_sec;
  const int refusal = pthread_mutex_timedlock(lock, &latest);
  return refusal ? refusal : pthread_mutex_unlock(lock);
}
#endif
