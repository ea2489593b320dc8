/*
 * Asks the player to accept the privacy policy and remembers the answer in the preferences.
 * TryShowPrivacyPolicy calls back at once if the flag is set; otherwise it picks the texts for a
 * new or an old user and opens the dialog. The dialog comes again after each look at the policy's
 * page, until the player accepts, and only then is the flag stored and the callback run.
 */
#include "data/privacy/privacy_policy_utils.h"

#include "core/settings/outside_addresses.h"
#include "core/settings/resource_manager.h"
#include "data/device/main_native_controller.h"
#include "data/language/language.h"
#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "engine/text/format.h"
#include "persistence/local_storage.h"
#include "sdk/overlays/account/coming_home.h"

namespace {

// Installed games hold the answer under this key; under another name it wouldn't be found and
// players would be asked again.
constexpr std::string_view PLAYER_PREFS_IS_PRIVACY_POLICY_SHOWN = "privacy_policy_checked";

std::string Text(std::string_view key) { return Language::Get("PrivacyPolicy." + std::string(key), "Predefined"); }
std::string Address() { return OutsideAddresses::PageOf(&OutsideAddresses::privacyPolicy); }

} // namespace

bool PrivacyPolicyUtils::IsPrivacyPolicyShown() {
    return engine::Preferences::GetInt(PLAYER_PREFS_IS_PRIVACY_POLICY_SHOWN) == 1;
}

void PrivacyPolicyUtils::SetPrivacyPolicyShown(bool value) {
    engine::Preferences::SetInt(PLAYER_PREFS_IS_PRIVACY_POLICY_SHOWN, value);
    // Written out at once, before the callback lets the game go on.
    engine::Preferences::Save();
}

void PrivacyPolicyUtils::TryShowPrivacyPolicy(Action<> callbackOnShowen, bool isNewUser) {
    if (IsPrivacyPolicyShown()) return callbackOnShowen();
    const std::string user = isNewUser ? ".NewUser" : ".OldUser";
    // Both link words lead to the same address.
    const std::string body = engine::Format(Text("Body" + user), PackingLink(Text("LinkWord" + user), Address()),
                                            PackingLink(Text("LinkWord1.OldUser"), Address()));
    ShowPrivacyPolicy(Text("Title" + user), body, Text("Button" + user), std::move(callbackOnShowen), isNewUser);
}

void PrivacyPolicyUtils::ShowPrivacyPolicy(const std::string& title, const std::string& body,
                                           const std::string& secondButton, Action<> callbackOnShowen, bool isNewUser) {
    // Captures copies, because the answer may come after this call has returned and its parameters
    // are gone. Results other than 1 and 0 do nothing.
    const Action<int> onResult([=](int result) {
        if (result == 1) {
            SetPrivacyPolicyShown(true);
            callbackOnShowen();
        } else if (result == 0) {
            // Without a browser there is the address to copy.
            const bool isSeen = engine::Device::OpenAddress(Address()) || body.ends_with(Address());
            // Opens the dialog anew with the same callback. The address is added at most once:
            // after a first failure the body ends with it, which then counts as seen.
            ShowPrivacyPolicy(title, isSeen ? body : body + "\n\n" + Address(), secondButton, callbackOnShowen,
                              isNewUser);
        }
    });
    const auto dialog =
        MainNative::MainNativeController::ShowDialog(title, body, Text("MoreButton"), secondButton, onResult);
    if (dialog && isNewUser &&
        !GlobalStorageController::Storage().GetLocalSaves()) // a new player may have a garden on another device
        dialog->Offer(Text("HasGarden"), Action<>([onResult] {
                          // Set before the result is passed on, so that whatever the callback
                          // starts can already see it.
                          ComingHome::said = ComingHome::Said::HasGarden;
                          onResult(1); // with that he accepts the rules, too
                      }));
}
