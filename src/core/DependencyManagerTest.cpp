/*
 * Checks how services, values and components are resolved, with small types made up for it. The
 * fixture only plugs in the registrations; they run when a test first resolves something. As the
 * container then lasts as long as the process, the test that expects the registration lines has to
 * be the first to resolve anything.
 */
#include "core/DependencyManager.h"

#include "core/CoreTest.h"
#include "core/ILogger.h"

using config::IoC::ContainerBuilder;
using Providers::Logger::ILogger;

namespace {

// The virtual destructor makes it polymorphic, which is how the container tells a service from a
// value.
struct Shelf {
  virtual ~Shelf() = default;
};
struct Folder : Shelf {};

struct Package {
  virtual ~Package() = default;
  std::string path;
  std::shared_ptr<Shelf> files;
};
// Takes its arguments in the order in which RegisterNew names them below: a value, then two
// services.
struct StoredPackage : Package {
  StoredPackage(const std::string& itsPath, std::shared_ptr<Shelf> itsFiles, std::shared_ptr<ILogger> logger) {
    path = itsPath;
    files = std::move(itsFiles);
    logger->logMsg(LogLevel::Warning, "opened " + path);
  }
};

struct Album : Component {};

class DependencyManagerTest : public CoreTest {
 protected:
  DependencyManagerTest() {
    neighbours::registerServices.Plug([](ContainerBuilder& builder) {
      builder.RegisterShared<Shelf, Folder>();
      builder.RegisterNew<Package, StoredPackage, std::string, Shelf, ILogger>();
      builder.RegisterObject("album", Object::Make("album"));
    });
  }
};

}  // namespace

TEST_F(DependencyManagerTest, GivesServicesWhatTheyTake) {
  auto first = DependencyManager::Resolve<Package>({std::string("slots/1")});
  auto second = DependencyManager::Resolve<Package>({std::string("slots/2")});
  ASSERT_TRUE(first && second);
  EXPECT_NE(first, second);
  EXPECT_EQ(second->path, "slots/2");
  // The package was handed the same shared Folder that a direct request returns.
  EXPECT_EQ(first->files, DependencyManager::Resolve<Shelf>());
  EXPECT_THAT(written, testing::ElementsAre("Start Dependency Manager Registration", "Registration is DONE!",
                                            "opened slots/1", "opened slots/2"));

  auto album = DependencyManager::ResolveComponent<Album>("album");
  EXPECT_TRUE(album);
  // The first call added the component; the second finds it and adds no other.
  EXPECT_EQ(album, DependencyManager::ResolveComponent<Album>("album"));
  // An unknown object name gives nothing, but throws nothing either, so it is not logged as an
  // error.
  EXPECT_FALSE(DependencyManager::ResolveComponent<Album>("nowhere"));
}

TEST_F(DependencyManagerTest, WhatIsMissingIsLogged) {
  // Fails because no service of this type is registered.
  EXPECT_FALSE(DependencyManager::Resolve<std::string>());
  // Fails although the service is registered: its constructor wants a std::string and the request
  // brings none.
  EXPECT_FALSE(DependencyManager::Resolve<Package>());
  ASSERT_EQ(uploaded.size(), 2u);
  EXPECT_THAT(uploaded[1], testing::StartsWith("Error Message: could not resolve dependency "));
}
