/*
 * Reads a body as a JSON object, empty if it doesn't parse or is something else, and makes replies
 * with a status and altered copies of faults.
 */
#include "desk/Request.h"

namespace desk {

json::object Request::Record() const {
  json::error_code problem;
  json::value value = json::parse(body, problem);
  return !problem && value.is_object() ? value.get_object() : json::object();
}

Reply Reply::Status(int status, std::string text) {
  Reply reply(std::move(text));
  reply.status = status;
  return reply;
}

Fault Fault::Times(int count) const {
  Fault fault = *this;
  fault.times = count;
  return fault;
}

}  // namespace desk
