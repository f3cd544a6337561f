// Messages that the server pushes several at a time.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct Message;

// New ones for the inbox.
struct MultiMessageResponse : convertableObjects {
  std::vector<Shared<Message>> messageArray;
  BOOST_DESCRIBE_CLASS(MultiMessageResponse, (convertableObjects), (messageArray), (), ())
};

// Messages whose prizes the server has paid.
struct ReadMultiMessageResponse : convertableObjects {
  std::vector<Shared<Message>> readMessagesResult;
  BOOST_DESCRIBE_CLASS(ReadMultiMessageResponse, (convertableObjects), (readMessagesResult), (), ())
};

}  // namespace objectLogic
