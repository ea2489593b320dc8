#pragma once
#include <string_view>

// What the game does when the save on the device and the one on the server disagree depends on when it finds out. One
// behaviour a case; the resolver has one for the login and one for a refused upload.

enum class AutoMergeBehaviour { KeepLocalSaves, GetServerSaves, Disabled };
enum class ResolveStatus {
    Resolved,
    ResolvingSaves,
    ResolvingSavesOnMismatch,
    ResolvingSavesOnInternetBecameAvailable
};

class BaseResolverBehaviour {
public:
    virtual ~BaseResolverBehaviour() = default;
    virtual bool IsMismatchBehaviour() const = 0;
    virtual AutoMergeBehaviour GetAutoMergeBehaviour() const = 0;
    virtual std::string_view GetDebugName() const = 0;
    // The resolver's status until the case is decided.
    virtual ResolveStatus GetResolvingStatus() const { return ResolveStatus::ResolvingSaves; }
    // Keys of the window's texts in the sheet "Predefined".
    virtual std::string_view GetTitleTextKey() const { return "SavesResolver.Title"; }
    virtual std::string_view GetDescTextKey() const { return "SavesResolver.ServerDescription"; }
};

class OnStartResolverBehaviour : public BaseResolverBehaviour {
public:
    bool IsMismatchBehaviour() const override { return false; }
    AutoMergeBehaviour GetAutoMergeBehaviour() const override { return AutoMergeBehaviour::KeepLocalSaves; }
    std::string_view GetDebugName() const override { return "OnStart"; }
};

class OnMismatchResolverBehaviour : public BaseResolverBehaviour {
public:
    bool IsMismatchBehaviour() const override { return true; }
    AutoMergeBehaviour GetAutoMergeBehaviour() const override { return AutoMergeBehaviour::Disabled; }
    std::string_view GetDebugName() const override { return "OnMismatch"; }
    ResolveStatus GetResolvingStatus() const override { return ResolveStatus::ResolvingSavesOnMismatch; }
    std::string_view GetTitleTextKey() const override { return "SavesResolver.TitleMismatch"; }
    std::string_view GetDescTextKey() const override { return "SavesResolver.DescMismatch"; }
};

class OnConnectResolverBehaviour : public BaseResolverBehaviour {
public:
    bool IsMismatchBehaviour() const override { return true; }
    AutoMergeBehaviour GetAutoMergeBehaviour() const override { return AutoMergeBehaviour::KeepLocalSaves; }
    std::string_view GetDebugName() const override { return "OnInternetBecameAvailable"; }
    ResolveStatus GetResolvingStatus() const override { return ResolveStatus::ResolvingSavesOnInternetBecameAvailable; }
};

class OnMapResolverBehaviour : public BaseResolverBehaviour {
public:
    bool IsMismatchBehaviour() const override { return false; }
    AutoMergeBehaviour GetAutoMergeBehaviour() const override { return AutoMergeBehaviour::KeepLocalSaves; }
    std::string_view GetDebugName() const override { return "OnMap"; }
};
