// Everything the game can do is a small command: made, given its inputs by chained setters, run once by Execute().
#pragma once

#include <exception>
#include <type_traits>
#include <typeinfo>

#include "core/Names.h"
#include "engine/motion/Job.h"

namespace Vora::Core {

// What the commands have in common: they run once, and a failure ends in the log.
class CommandBase {
 public:
  virtual ~CommandBase() = default;

 protected:
  // False when the command was run before.
  bool BeginExecute();
  void ReportFailure(const std::exception& error, bool withType) const;

 private:
  bool _isExecuted = false;
};

// BasicCommand<> has no result; BasicCommand<T> gives a T, or its default value when refused or failed.
template <class Result = void>
class BasicCommand : public CommandBase {
 public:
  Result Execute() {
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
