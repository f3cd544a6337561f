/*
 * Runs tasks from one queue on a limited number of threads. Add queues a task and starts another
 * thread until the limit is reached. Serve takes tasks from the front under the mutex but runs
 * them outside it, so that others can add and take meanwhile.
 */
#include "engine/basics/Workers.h"

namespace engine {

void Workers::Add(std::packaged_task<void()> task) {
  std::unique_lock lock(_mutex);
  bool isFirst = _tasks.empty();
  _tasks.push_back(std::move(task));
  if (_threads.size() < _most) _threads.emplace_back([this](std::stop_token stop) { Serve(stop); });
  lock.unlock();
  if (isFirst) _added.notify_one();  // waking costs time: with more work, they wake each other
}

void Workers::Serve(std::stop_token stop) {
  std::unique_lock lock(_mutex);
  while (_added.wait(lock, stop, [&] { return !_tasks.empty(); }) && !stop.stop_requested()) {
    auto task = std::move(_tasks.front());
    _tasks.pop_front();
    bool isMoreLeft = !_tasks.empty();
    lock.unlock();
    if (isMoreLeft) _added.notify_one();
    task();
    // Lets go of what the task holds before locking, since destructors may take long or add work.
    task = {};
    lock.lock();
  }
}

}  // namespace engine
