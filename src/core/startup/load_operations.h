#pragma once
#include "core/startup/game_load_operation.h"

class InitialBundlesLoader;
class CachedEvents;
enum class DialogState;

// The steps of the start, in the order in which GameLoader chains them. Each ends whether or not its service answers,
// so that the game also starts offline.

// Nobody begins anew because a disk didn't answer: waits until the player's files can be read, and tells when they are
// damaged.
class ReadSaveOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "ReadSaveOperation"; }
    void Do() override;
};

// Waits until the player has accepted the privacy policy. The garden is read meanwhile.
class ShowPrivacyPolicyOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "ShowPrivacyPolicyOperation"; }
    void Do() override;
};

// Whether the game may tell its makers what happens: asked once, and only where they sit elsewhere.
class ShowIDFAOperationOnGameStart : public GameLoadOperation {
public:
    std::string LogName() const override { return "ShowIDFAOperationOnGameStart"; }
    void Do() override;
};

class InitFacebookSdkOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "InitFacebookSdkOperation"; }
    void Do() override;
};

// Nobody is logged in to the social network without asking for it.
class FacebookLoginOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "FacebookLoginOperation"; }
    void Do() override { Resolve(); }
};

class BackOfficeInitOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "BackOfficeInitOperation"; }
    void Do() override;
};

// Logs in, but goes on after ten seconds without an answer. While the player decides between two saves it waits for as
// long as that takes.
class GameServerLoginOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "GameServerLoginOperation"; }
    void Do() override;

private:
    void OnQuillonIdInitCompleted();
    void TimeOut();
    void OnSavesResolverDialogSateChanged(DialogState state);
    void OnLogin();
    static void TrackTutorialStep();

    Shared<Promise> loginPromise, timeOutPromise;
    bool savesResolverDialogOpened = false;
};

class CreateStorageControllerOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "CreateStorageControllerOperation"; }
    void Do() override;
};

class ShowIDFAOperationOnRegDay : public GameLoadOperation {
public:
    std::string LogName() const override { return "ShowIDFAOperationOnRegDay"; }
    void Do() override { Resolve(); }
};

// Finds out whether this build may still play, and which bundles there are.
class GetBundlesListOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "GetBundlesListOperation"; }
    void Do() override;
};

class LoadSpecialEventsOperation : public GameLoadOperation {
public:
    LoadSpecialEventsOperation();
    std::string LogName() const override { return "LoadSpecialEventsOperation"; }
    void Do() override;

private:
    Shared<CachedEvents> cachedEvents;
};

// Works out which bundles have to be downloaded first.
class ShowLoaderPopupOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "ShowLoaderPopupOperation"; }
    void Do() override;
    Shared<::InitialBundlesLoader> InitialBundlesLoader;
};

// The location in which the player was last. It replaces the first scene.
class LoadSceneOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "LoadSceneOperation"; }
    void Do() override;

private:
    Routine Load();
};

// Tells how far it is, in every frame.
class LoadInitialBundlesOperation : public GameLoadOperation {
public:
    explicit LoadInitialBundlesOperation(Ref<ShowLoaderPopupOperation> loader) : loaderOp(std::move(loader)) {}
    std::string LogName() const override { return "LoadInitialBundlesOperation"; }
    void Do() override;

private:
    Routine Load();
    Ref<ShowLoaderPopupOperation> loaderOp;
};

class LoadAdsOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "LoadAdsOperation"; }
    void Do() override;
};

// The server's offers, else those that it sent last.
class LoadOffersOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "LoadOffersOperation"; }
    void Do() override;
};

// Waits for the store, but no longer than five seconds.
class InitializePaymentSystemOperation : public GameLoadOperation {
public:
    std::string LogName() const override { return "InitializePaymentSystemOperation"; }
    void Do() override;

private:
    Routine WaitForStore();
};
