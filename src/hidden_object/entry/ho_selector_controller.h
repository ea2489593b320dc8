#pragma once
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/i_ho_save_data.h"

namespace GameConfiguration {
struct Configuration;
struct HOConfigurationNoTime;
} // namespace GameConfiguration

// Puts the next level of one kind together: its mode, its rules and its logics.
class IHOSelectorProvider {
public:
    virtual ~IHOSelectorProvider() = default;
    virtual Shared<IHOSaveData> UniversalSaveData() const = 0; // where levels of this kind are remembered
    virtual Shared<HOInitializationData> Select() = 0;
};

// The ordinary levels of one room. The mode is kept in the save until the room is won, so that a level that was lost or
// left comes again as it was.
class DefaultProvider : public IHOSelectorProvider {
public:
    explicit DefaultProvider(int index = 1) : hoIndex(index) {}
    void UpdateProvider(int index) { hoIndex = index; }
    Shared<IHOSaveData> UniversalSaveData() const override;
    Shared<HOInitializationData> Select() override;

    // A mode that the room hasn't shown yet comes first; words come between any two others; else chance decides.
    static HOModeType GetNextMode(int lastMode, const std::vector<int>& playedModes,
                                  const GameConfiguration::Configuration& step);
    static const GameConfiguration::HOConfigurationNoTime& StandardRules();
    static void TrackHOOpen(const std::string& hoName);

protected:
    virtual const GameConfiguration::HOConfigurationNoTime& Rules() const { return StandardRules(); }
    virtual Shared<IGameDataHelper> CreateHelper(const HOEnterData& room) const;
    virtual Shared<IMainHOTaskLogic> GetTaskLogic() const;

    int hoIndex;
};

// A room that has given all its stars.
class CoinModeProvider : public DefaultProvider {
public:
    using DefaultProvider::DefaultProvider;

protected:
    const GameConfiguration::HOConfigurationNoTime& Rules() const override;
    Shared<IGameDataHelper> CreateHelper(const HOEnterData& room) const override;
    Shared<IMainHOTaskLogic> GetTaskLogic() const override;
};

// These two only while their event runs.
class RoyalRushProvider : public DefaultProvider {
public:
    using DefaultProvider::DefaultProvider;
    Shared<IHOSaveData> UniversalSaveData() const override;

protected:
    const GameConfiguration::HOConfigurationNoTime& Rules() const override;
    Shared<IGameDataHelper> CreateHelper(const HOEnterData& room) const override;
    Shared<IMainHOTaskLogic> GetTaskLogic() const override;
};

// The event says room and mode itself.
class BuddyProvider : public IHOSelectorProvider {
public:
    Shared<IHOSaveData> UniversalSaveData() const override;
    Shared<HOInitializationData> Select() override;
};

// Chooses the next hidden-object level, through the provider that the caller picks by the kind of level.
class HOSelectorController : public Watched {
public:
    Shared<HOInitializationData> Select(Shared<IHOSelectorProvider> provider);
    // With the last provider; none when there was none.
    Shared<HOInitializationData> Select() { return Selected = CurrentProvider ? CurrentProvider->Select() : nullptr; }
    Shared<HOInitializationData> Selected; // the last one
    Shared<IHOSelectorProvider> CurrentProvider;
    void ShowHOEnterWindow(std::optional<int> room = {}); // of ordinary levels; with none, the one whose turn it is
};
