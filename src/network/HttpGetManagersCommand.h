// Asks for configuration documents by name.
#pragma once

#include "network/HttpCommand.h"
#include "records/design/ManagerFetch.h"

// Use it as New, With, the handlers, then Execute. The base does the sending and judges the
// answer.
class HttpGetManagersCommand : public HttpCommand<objectLogic::RequestManagersResponse, HttpGetManagersCommand> {
 public:
  static constexpr const char* ManagerSideButton = "managerSideButtons";
  static constexpr const char* ManagerSettingsUnity = "managerSettingsUnity";
  static constexpr const char* ManagerMilestoneSales = "managerMilestoneSales";
  static constexpr const char* ManagerCarousel = "managerCarousel";
  static constexpr const char* ManagerUnityTaskIcons = "managerUnityTaskIcons";
  static constexpr const char* ManagerIAP = "managerIAP";

  HttpGetManagersCommand& With(std::vector<std::string> managerNames);

 protected:
  std::string EndPoint() const override;
  // Otherwise HttpProvider would hold a request for other names back until the one before it is
  // answered.
  bool CanBeSendTwice() const override { return true; }  // another one may want other documents
  void InternalExecute() override;
  void ModifyHttpRequest(const Request& request) override;

 private:
  // Replaced, not extended, by another call of With. While it is empty, Execute leads to the error
  // handler.
  std::vector<std::string> _managerNames;
};
