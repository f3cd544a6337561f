// Balances that a 64-bit number can't hold. The server sends such a balance as a text, and the game shows that.
#pragma once

#include "core/VoraSingleton.h"
#include "records/convertableObjects.h"

namespace objectLogic {

// Pushed when the balance grows out of the number, or back into it.
struct BigNumberDataObjects : convertableObjects {
  std::int64_t voraCoinsQuintillion = 0;
  BOOST_DESCRIBE_CLASS(BigNumberDataObjects, (convertableObjects), (voraCoinsQuintillion), (), ())
};

}  // namespace objectLogic

namespace Vora::Core::BigNumbers {

class BigNumberService : public VoraSingleton<BigNumberService> {
 public:
  using BigNumberDataObjects = objectLogic::BigNumberDataObjects;

  void Initialize();
  static bool IsEnabled();               // for this player
  static bool IsQuintillionQualified();  // and the balance is that large

  void InitializeBigNumber();  // from the wallet
  void SetQuintillionQualification(std::int64_t amount) { _isQuintillionQualified = amount > 0; }
  void SetQuintillionQualification(bool isQualified) { _isQuintillionQualified = isQualified; }
  void UpdateQuintillionQualification(std::shared_ptr<convertableObjects> data,
                                      std::shared_ptr<objectLogic::SocketAPIerror> error);

  std::string GetCoinsString() const;  // the balance as it is shown

 private:
  bool _isQuintillionQualified = false;
};

}  // namespace Vora::Core::BigNumbers

using Vora::Core::BigNumbers::BigNumberService;
