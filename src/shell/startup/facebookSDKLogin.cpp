/*
 * Gets the player's profile from the social network and hands it to a single callback. Start
 * readies the network, LogIn either signs in or asks for the account already there, and both ways
 * end in TellProfile or in a failure.
 */
#include "shell/startup/facebookSDKLogin.h"

#include "core/log.h"
#include "engine/platform/OutsideServices.h"
#include "services/playerSettings.h"

using objectLogic::facebookProfile;

namespace {

using Done = facebookSDKLogin::FacebookLoginComplete;

void StopWhileCovered(bool isCovered) {
  Clock::SetScale(isCovered ? 0 : 1);
}

void TellProfile(const SocialAccount& account, const Done& done) {
  auto profile = Shared<facebookProfile>::New();
  profile->id = account.id;
  profile->email = account.email.empty() ? account.id + "@social.example" : account.email;
  profile->first_name = account.firstName;
  profile->last_name = account.lastName;
  done(profile, {});
}

void Fail(const std::string& problem, const Done& done) {
  log::Error(problem);
  done(nullptr, problem);
}

void TakeLogin(SocialOutcome outcome, const SocialAccount& account, const Done& done) {
  if (outcome == SocialOutcome::Done) {
    playerSettings::setFacebookToken(account.token);
    return TellProfile(account, done);
  }
  if (outcome == SocialOutcome::Failed) return Fail("Error from Facebook Login " + account.error, done);
  if (outcome == SocialOutcome::NotSupported)
    return Fail("Error from FacebookLogin, No handling for case NotSupported is found", done);
  // The remaining outcomes, such as turning back, give neither profile nor text, and nothing is
  // logged.
  done(nullptr, {});
}

void LogIn(const Done& done) {
  auto& network = SocialService::Get();
  auto take = [done](SocialOutcome outcome, const SocialAccount& account) { TakeLogin(outcome, account, done); };
  // Only a new sign-in passes through TakeLogin and stores a token; an existing one goes straight
  // to its account.
  if (!network.IsLoggedIn()) return network.LogIn(take);
  network.AskForAccount([done](SocialOutcome outcome, const SocialAccount& account) {
    if (outcome == SocialOutcome::Done) return TellProfile(account, done);
    Fail("No result from Facebook, can't login", done);
  });
  network.EnableAdvertiserTracking();
}

}  // namespace

void facebookSDKLogin::Start(Done done) {
  auto& network = SocialService::Get();
  // Start may run many times in one session. Removing the handler first keeps it from being
  // registered twice.
  network.OnGameCovered.Remove(&StopWhileCovered);
  network.OnGameCovered.Add(&StopWhileCovered);
  network.Start([done](bool isReady) {
    if (isReady) return LogIn(done);
    Fail("Failed to Initialize the Facebook SDK preInitCallback", done);
  });
}
