// What a sale shows of its promotion: a mark for each purchase made so far, and the stamps that it promises.
#pragma once

#include "selling/sales/SaleNames.h"

struct SalePromotion {
  static void AskForCheckMarks(const Shared<objectLogic::promo>& promo, Action<int> onAnswer);  // where there are any
  static int CountCheckMarks(const objectLogic::promo& promo, int purchases);
  static StampPictures ChooseStamps(const Shared<objectLogic::promo>& promo);  // none where it promises none
};
