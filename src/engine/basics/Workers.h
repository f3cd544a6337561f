// Threads that work beside the game. They are few and they stay, since the allocator keeps a heap for each thread that
// runs at the same time as others, as large as that thread ever needed it.
#pragma once

#include <condition_variable>
#include <deque>
#include <future>
#include <thread>
#include <vector>

namespace engine {

class Workers {
 public:
  explicit Workers(size_t most) : _most(most) {}

  // Work is begun in the order in which it was given. What has not begun when the workers go is dropped.
  template <class Work>
  auto Do(Work work) {
    std::packaged_task<std::invoke_result_t<Work>()> task(std::move(work));
    auto result = task.get_future();
    Add(std::packaged_task<void()>(std::move(task)));
    return result;
  }

 private:
  void Add(std::packaged_task<void()> task);
  void Serve(std::stop_token stop);

  size_t _most;
  std::mutex _mutex;
  std::condition_variable_any _added;
  std::deque<std::packaged_task<void()>> _tasks;
  std::vector<std::jthread> _threads;  // the last member: they end before what they use
};

}  // namespace engine
