// Takes in the messages that the server pushes, and has the inbox opened for them.
#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Routine.h"
#include "records/convertableObjects.h"

namespace objectLogic {
struct Message;
}

class HeaderInbox : public Component {
 protected:
  void OnStart() override;

 private:
  using Push = std::shared_ptr<convertableObjects>;
  using Error = std::shared_ptr<objectLogic::SocketAPIerror>;

  void sendDirectMessage(Push push, Error error);
  void sendMultiMessage(Push push, Error error);
  Routine AddMsgToInbox(std::vector<Shared<objectLogic::Message>> messages, bool opensInbox = true);
  BOOST_DESCRIBE_CLASS(HeaderInbox, (Component), (), (), ())
};
