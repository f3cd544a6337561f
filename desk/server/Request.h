// What the game asks of the stand-in server, what it is told, and how an answer can go wrong.
#pragma once

#include <string>

#include "engine/network/Http.h"
#include "engine/records/Json.h"

namespace desk {

using engine::Json;

struct Request {
  std::string name;    // an endpoint, as "login/local_login", or an event without its version
  std::string method;  // empty for an event
  std::string path, query;
  engine::HttpHeaders headers;
  std::string body;

  bool IsEvent() const { return method.empty(); }
  Json Record() const;  // the body as JSON; null when it is none
  operator Json() const { return Record(); }
};

// Made from JSON, or from a text that stands as it is. Empty, it is an empty body, and no answer to an event.
struct Reply {
  int status = 200;
  std::string body;
  std::string event;  // the name under which an event is answered, when it is not that of the question
  engine::HttpHeaders headers;

  Reply() = default;
  Reply(std::string text) : body(std::move(text)) {}
  Reply(const char* text) : body(text) {}
  Reply(const Json& value) : body(value.Write()) {}
  Reply(const Json::Object& value) : body(Json(value).Write()) {}
  static Reply Status(int status, std::string text = {});
};

struct Fault {
  enum class Kind {
    None,         // a good answer between two faults
    Silence,      // the request is lost
    Refusal,      // a status in place of the answer; an event gets an error record
    Delay,        // the answer comes late
    CutOff,       // the connection ends in the middle of the answer, after the server has acted on the request
    Broken,       // the answer arrives, but only half of its text
    LostSockets,  // every socket is dropped first; an HTTP request is then answered
  };
  Kind kind = Kind::Silence;
  int status = 0;
  double seconds = 0;
  int times = -1;  // then all is fine again; below 0: until told otherwise

  static Fault None() { return {Kind::None}; }
  static Fault Silence() { return {Kind::Silence}; }
  static Fault Refusal(int status) { return {Kind::Refusal, status}; }
  static Fault Delay(double seconds) { return {Kind::Delay, 0, seconds}; }
  static Fault CutOff() { return {Kind::CutOff}; }
  static Fault Broken() { return {Kind::Broken}; }
  static Fault LostSockets() { return {Kind::LostSockets}; }
  Fault Times(int count) const;
};

}  // namespace desk
