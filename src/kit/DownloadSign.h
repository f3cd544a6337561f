// For a button whose screen comes with content packages: wears a sign while they are missing, and turns the first tap
// into their download.
//
//   _sign = DownloadSign::On(_albumButton->GetObject(), {AssetBundleControllerType::STAMPS});
//   void OnTap() { if (_sign->IsStoredElseFetch()) OpenAlbum(); }
#pragma once

#include "core/Names.h"
#include "engine/basics/Action.h"
#include "engine/scene/Object.h"

enum class AssetBundleControllerType : int;

class DownloadObjectManager;

class DownloadSign : public Component {
 public:
  using Packages = std::vector<AssetBundleControllerType>;

  // The sign stands in the object's upper right corner. Asked again, it follows the new packages.
  static Ref<DownloadSign> On(const Ref<Object>& button, Packages packages, float scale = 0.6f);

  bool IsStored() const;
  bool IsStoredElseFetch();
  void SetHidden(bool isHidden);  // as on a button that is locked

  Event<> OnStored;  // a download has ended

 private:
  Packages _packages;
  bool _isHidden = false;
  Ref<DownloadObjectManager> _sign;

  BOOST_DESCRIBE_CLASS(DownloadSign, (Component), (), (), ())
};
