// A step of a feature: a pick, a re-spin, the turn of a wheel. The game stands still until the server has answered.
// Where no button shows that it waits, since it asks by itself or has picks of another kind, a late answer brings a
// sign in the middle of the screen.
#pragma once

#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SpinHold.h"

void ShowWaitInMachine(const std::shared_ptr<http::HttpRequestBase>& question);

constexpr int StepPatience = 3;  // after so many failures in a row the player is shown the way to the lobby

// Once the game has heard how its step ended. One that has closed can't be tried again, so that its player is told at
// once. The server keeps it for the next visit.
void NoteStep(bool hasFailed, bool hasClosed);

// The first step that no answer came to, until one comes. If the server has taken it, the next visit finds nothing to
// play but free spins, and asks for the same answer again: that tells what was won.
void KeepLostStep(int machine, const http::HttpRequestBase& lost, const std::shared_ptr<http::HttpRequestBase>& again);
void ForgetLostStep(int machine);
std::shared_ptr<http::HttpRequestBase> LostStep(int machine);
void TellOfLostStep(const Slot& machine);

template <class T>
using StepEnd = Action<std::shared_ptr<T>, std::shared_ptr<objectLogic::HttpAPIError>>;

// What the server failed to answer, or to answer well, is asked once more. It knows the question by its stamp, and
// repeats itself if it has acted. Who is leaving finds the step at the next visit.
template <class T>
void SendStep(const char* endpoint, std::shared_ptr<convertableObjects> step, const StepEnd<T>& onEnd,
              const std::shared_ptr<http::HttpRequestBase>& unread = nullptr) {
  if (IsMachineBeingLeft()) return;
  auto question = HttpProvider::PostData<T>(endpoint, step, http::requestType::Cached);
  if (unread) {
    question->tse = unread->tse;
    question->mayBeAnsweredSince = unread->asked;
  }
  bool isLastTry = unread != nullptr;
  question
      ->onResult([=, machine = Slot::instance->gameId, asked = std::weak_ptr(question)](auto answer, auto error) {
        bool isFinal = answer || (error && error->code < 500);
        if (answer && answer->error.value_or("").empty()) ForgetLostStep(machine);
        // A choice of free spins wins nothing, and is offered again.
        bool mayHaveWon = std::string_view(endpoint) != httpAPICommand::START_FREE_SPINS_SELECTION;
        if (mayHaveWon && !answer && !(error && error->isHttpAPIError && error->code < 500))
          KeepLostStep(machine, *asked.lock(), HttpProvider::PostData<T>(endpoint, step, http::requestType::Cached));
        if (isFinal || isLastTry || !Slot::instance) return onEnd(answer, error);
        SendStep<T>(endpoint, step, onEnd, asked.lock());
      })
      ->Send();
  ShowWaitInMachine(question);
}
