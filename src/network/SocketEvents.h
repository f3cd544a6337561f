// What the game server may send over the socket: under which name, as which record, and to which slot it goes.
#pragma once

#include <span>

#include "core/socketAPIcommand.h"
#include "engine/records/Record.h"

namespace socketAPI {

// How the squads number their pushes. The numbers are slots, too, though these have names of others.
enum class SQUAD_SOCKET_DELEGATES { NONE, GET_SQUAD_CHALLENGES_DATA, SEND_SQUAD_POINTS, UPDATE_SQUAD_TASK_PROGRESS };

// How the text of an event becomes its record, where that is not the usual way.
enum class Reading {
  Usual,
  NullIsEmptyRecord,
  NullIsNoRecord,
  WholeFrame,  // the object stands anywhere in the frame
  IsAnAnswer,  // its name carries the version, and somebody waits for it; all the same it comes as a push
};

struct SocketEvent {
  const char* name;
  socketDelegateEnum slot;
  const char* label;           // in reports
  engine::RecordType* record;  // none: the event says it all. Empty until somebody registers the type.
  Reading reading = Reading::Usual;
  bool tellsOfSpin = false;  // what its reels are still to show: it waits until they stand
};

extern const std::span<const SocketEvent> Replies;  // to requests; on the wire the name carries the version
std::span<const SocketEvent> Pushes();              // events of one name stand together

// A push that only one feature hears stands there, and nobody else is compiled for it. Gives its slot.
//
//   const auto BottleFound = socketAPI::NewPush<Bottle>("bottle_found", socketAPI::Told::OnceReelsStand);
//   socketProvidor::socketDelegate(BottleFound).Add(...);
enum class Told { AtOnce, OnceReelsStand };

socketDelegateEnum AddPush(SocketEvent push);

template <class Record>
socketDelegateEnum NewPush(const char* name, Told when = Told::AtOnce) {
  return AddPush({.name = name,
                  .label = name,
                  .record = &engine::recordTypeOf<Record>,
                  .tellsOfSpin = when == Told::OnceReelsStand});
}

}  // namespace socketAPI
