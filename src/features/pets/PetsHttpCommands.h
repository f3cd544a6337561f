// What the game asks the server about pets.
#pragma once

#include "network/HttpCommand.h"
#include "network/httpAPICommand.h"
#include "records/pets/PetsRecords.h"

namespace Vora::Pets {

// Changes something at the server, which has to know its attempts as one.
template <class Answer, class Body, class Self>
class PetsChangeCommand : public HttpCommand<Answer, Self> {
 public:
  // Gives back the derived type, so that a chain of calls keeps its own methods. Self must
  // therefore be the class that inherits from this one.
  Self& WithRequest(Body request) { return _request = std::move(request), static_cast<Self&>(*this); }

 private:
  http::requestType RequestType() const override { return http::requestType::Cached; }
  void ModifyHttpRequest(const typename HttpCommand<Answer, Self>::Request& request) override {
    // Sends a copy and keeps _request, so the command can fill another request with the same body.
    request->addRawData(std::make_shared<Body>(_request));
  }

  // Stays default-made when WithRequest isn't called, which suits the commands with an
  // EmptyRequest.
  Body _request;
};

// Sends no body and keeps the inherited request type, so it doesn't build on PetsChangeCommand.
class HttpGetAllPetsCommand : public HttpCommand<AllPetsResponse, HttpGetAllPetsCommand> {
  std::string EndPoint() const override { return httpAPICommand::GET_ALL_PETS; }
};

class HttpSelectPetCommand : public PetsChangeCommand<SelectPetResponse, SelectPetRequest, HttpSelectPetCommand> {
  std::string EndPoint() const override { return httpAPICommand::SELECT_PET; }
};

// Answered with the same record as a selection, so one handler can take the pet's new state from
// either. The juice works likewise.
class HttpUseCookieCommand : public PetsChangeCommand<SelectPetResponse, UseCookieRequest, HttpUseCookieCommand> {
  std::string EndPoint() const override { return httpAPICommand::USE_COOKIE; }
};

class HttpUseJuiceCommand : public PetsChangeCommand<SelectPetResponse, UseJuiceRequest, HttpUseJuiceCommand> {
  std::string EndPoint() const override { return httpAPICommand::USE_JUICE; }
};

// Has nothing to tell but the endpoint, and still goes out as a change with an empty body.
class UsePetDailyRewardCommand
    : public PetsChangeCommand<UsePetDailyRewardResponse, objectLogic::EmptyRequest, UsePetDailyRewardCommand> {
  std::string EndPoint() const override { return httpAPICommand::USE_PET_DAILY_REWARD; }
};

// Its caller names the endpoint.
class HttpCollectPetDailyRewardCommand
    : public PetsChangeCommand<CollectPetDailyRewardResponse, objectLogic::EmptyRequest,
                               HttpCollectPetDailyRewardCommand> {};

}  // namespace Vora::Pets
