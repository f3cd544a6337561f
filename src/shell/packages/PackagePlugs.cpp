// Gives the rooms below what they ask of the content packages.
#include "core/DependencyManager.h"
#include "core/Neighbours.h"
#include "shell/packages/BundleAssetTracker.h"
#include "shell/packages/HttpPartitionDownloadManager.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "ui/Neighbours.h"

using Providers::Logger::ILogger;

void PlugPackages() {
  // The types after each implementation follow the order of its constructor's parameters, as in
  // ManagerAssetsBundle: asset provider, storage, logger. Change both together. ILogger is needed
  // here but not registered here, so the container must get it elsewhere.
  neighbours::registerServices.Plug([](config::IoC::ContainerBuilder& builder) {
    builder.RegisterShared<IFileSystemProvider, FileSystemProvider>();
    builder.RegisterShared<IDownloadManager, HttpPartitionDownloadManager, IFileSystemProvider, ILogger>();
    builder.RegisterShared<ILocalStorageManager, LocalStorageManager, IFileSystemProvider, ILogger>();
    // Registered as new and not as shared, unlike its neighbours: a package is built with a string
    // of its own.
    builder.RegisterNew<IAssetPackage, AssetBundlePackage, std::string, ILogger, IFileSystemProvider>();
    builder.RegisterShared<IAssetProvider, GeneralAssetProvider, ILocalStorageManager, IDownloadManager,
                           IFileSystemProvider, ILogger>();
    builder.RegisterShared<ManagerAssetsBundle, ManagerAssetsBundle, IAssetProvider, ILocalStorageManager, ILogger>();
  });
  // Each call makes a tracker of its own.
  neighbours::makeBundleAssetTracker.Plug([] { return std::make_shared<Bundles::BundleAssetTracker>(); });
}
