// How new what a feature knows is. Answers overtake each other: one that was asked for before the last change is older,
// whenever it comes.
//
//   if (_latest.Take(*answer)) MazeStateData = answer;
#pragma once

#include "records/convertableObjects.h"

class Latest {
 public:
  // False for what is older, or known already. A push is as new as its arrival, and what the game makes itself as now.
  bool Take(const convertableObjects& answer) {
    auto [asked, arrived] = answer.answerOrder;
    std::int64_t change = asked > 0 ? asked : arrived > 0 ? arrived : objectLogic::AnswerOrder::Next();
    if (change <= _lastChange) return false;
    _lastChange = change;
    return true;
  }

 private:
  std::int64_t _lastChange = 0;
};

// Such an answer can't know of the news yet. None: there are no news.
template <class News>
bool WasAskedBefore(const convertableObjects& answer, const News& news) {
  auto asked = answer.answerOrder.asked;
  return news && asked > 0 && asked < news->answerOrder.arrived;
}
