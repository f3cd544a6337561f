// Everything the game can do is a small command: made, given its inputs by chained setters, run once by Execute().
//
//   New<OpenAlbumCommand>()->WithAlbumData(album).Execute();
//
// It lives on while something of its own waits: an action made as {this, &OpenAlbumCommand::OnLoaded} or
// {this, [this] { ... }}, or a routine that is its member. A bare lambda keeps nothing.
#pragma once

#include <exception>
#include <memory>
#include <type_traits>
#include <typeinfo>

#include "core/Names.h"
#include "engine/motion/Job.h"

namespace Vora::Core {

// What the commands have in common: they run once, and a failure ends in the log.
class CommandBase : public std::enable_shared_from_this<CommandBase> {
 public:
  virtual ~CommandBase() = default;

  // For a callback that is no Action: [this, kept = KeepAlive()] { ... }
  std::shared_ptr<const void> KeepAlive() const { return shared_from_this(); }

 protected:
  // False when the command was run before.
  bool BeginExecute();
  void ReportFailure(const std::exception& error, bool withType) const;

 private:
  // Only New gives this a body, so a command on the stack, which its callbacks would outlive, does not compile.
  virtual const std::type_info& MakeCommandsWithNew() const = 0;

  bool _isExecuted = false;
};

template <class Command, class... Inputs>
requires std::is_base_of_v<CommandBase, Command> std::shared_ptr<Command> New(Inputs&&... inputs) {
  struct Made final : Command {
    explicit Made(Inputs&&... given) : Command(std::forward<Inputs>(given)...) {}
    const std::type_info& MakeCommandsWithNew() const override { return typeid(Command); }
  };
  return std::shared_ptr<Command>(new Made(std::forward<Inputs>(inputs)...));
}

// BasicCommand<> has no result; BasicCommand<T> gives a T, or its default value when refused or failed.
template <class Result = void>
class BasicCommand : public CommandBase {
 public:
  Result Execute() {
    auto kept = KeepAlive();
    if (BeginExecute()) {
      try {
        return InternalExecute();
      } catch (const std::exception& error) {
        ReportFailure(error, std::is_void_v<Result>);
      }
    }
    return Result();
  }

 protected:
  virtual Result InternalExecute() = 0;
};

// Its result is a job that is done when the command's work is: at once, or when a package or an answer has come.
class JobCommand : public BasicCommand<Job> {
 protected:
  Job _job = Job::Make();
};

}  // namespace Vora::Core

using Vora::Core::BasicCommand;
using Vora::Core::JobCommand;
using Vora::Core::New;
