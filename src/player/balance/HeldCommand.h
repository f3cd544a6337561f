// A command that another one will run. It is given as it comes from New, or from the last of its setters.
#pragma once

#include <memory>

#include "core/BasicCommand.h"

template <class Command>
struct HeldCommand {
  HeldCommand() = default;
  HeldCommand(std::shared_ptr<Command> given) : command(std::move(given)) {}
  HeldCommand(Command& given) : command(std::static_pointer_cast<Command>(given.shared_from_this())) {}

  std::shared_ptr<Command> command;
};
