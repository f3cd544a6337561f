/*
 * Reads request bodies as JSON, with null for what does not parse, and makes status replies and
 * counted copies of faults.
 */
#include "desk/server/Request.h"

namespace desk {

Json Request::Record() const {
  return Json::Parse(body).value_or(Json());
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
