// What was asked in vain: no answer came, though the server may have acted. Whoever soon asks the same again goes on
// with that question. The server knows it by its time stamp, and tells what it has answered before, in place of
// "collected already". Much later, or once the server has told other things, it may be meant as a new question, and
// only a refusal shows that it was the old one.
#pragma once

#include "network/HttpRequestWrapper.h"

namespace http {

class LostAnswers {
 public:
  static void Note(const HttpRequestBase& request);
  static void GoOn(HttpRequestBase& request);            // with the lost one, if this one asks the same
  static bool Explain(HttpRequestBase& refused);         // true: it has become the lost one, and is to be sent again
  static void EndWith(const HttpRequestBase& answered);  // it tells how things stand, so the next question is a new one
  static bool IsAny();                                   // that may still be told of
  static void Forget();
  static bool IsChange(const HttpRequestBase& request);    // others only read how things stand
  static bool IsQuestion(const HttpRequestBase& request);  // by its name: it changes nothing, whatever its type
};

}  // namespace http
