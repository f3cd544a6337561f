// The namespaces of the server's pop-ups. All that they hold is also found as DynamicPopups::Name.
#pragma once

#include "records/sales/SalePopup.h"

namespace DynamicPopups {

namespace StructurePopup::General {}
namespace StructurePopup::Basic {}
namespace SalePopup::General {
class SalePopupDataValidatorManager;
class SalePopupPricesInfoProvider;
}  // namespace SalePopup::General
namespace SalePopup::Extra {}

using namespace StructurePopup::General;
using namespace StructurePopup::Basic;
using namespace SalePopup::General;
using namespace SalePopup::Extra;

}  // namespace DynamicPopups

using SaleValidator = std::shared_ptr<DynamicPopups::SalePopupDataValidatorManager>;
using SalePrices = std::shared_ptr<DynamicPopups::SalePopupPricesInfoProvider>;
using StampPictures = std::vector<std::pair<int, std::string>>;  // id and address, in the order in which they show

enum class SaleValidatorFinishedTypes { NONE = 0, FAILED, SUCCESS };
