#pragma once
#include "engine/assets/asset.h"
#include "match3/levels/additional_match3_data.h"

namespace engine {
class Sprite;
class Text;
} // namespace engine
namespace Match3Engine {
struct LevelFinishData;
}
struct ProductMovementSource;

// What flies out of the window of a won level, and from where.
struct SpaunSettings {
    static void Describe(ClassInfo<SpaunSettings>& c) { FIELDS(c, TargetToFly, CurrentGO); }
    Ref<SceneObject> TargetToFly, CurrentGO;
};

// One row of match-3 levels: where the player stands in it, what a win brings and a loss costs, and the way in and out.
class IMatch3Manager {
public:
    virtual ~IMatch3Manager() = default;

    // ---- The row
    virtual int GetMatch3Level() const = 0;
    virtual std::string GetCurrentLevelID(int levelNum) const = 0; // the name of its file
    virtual void AddMatch3Level() = 0;
    virtual Shared<AdditionalMatch3Data> GetMatch3Data(Match3Type type, const std::string& promoType) = 0;
    virtual ProductMovementSource GetLevelProductMovementSource() const = 0;

    // ---- One level
    virtual void ShowStartWindow() = 0;
    virtual void LoadCurrentLevel() = 0;
    virtual void Match3LevelStarted(bool started) = 0; // from its first move on
    virtual bool IsMatch3LevelWasStarted() const = 0;
    // The caller saves.
    virtual void CompleteMatch3Level(Match3Engine::LevelFinishData& data) = 0;
    virtual void LoseMatch3Level(std::string_view reason) = 0;
    virtual void FinishInitLevel() = 0; // its result was seen
    virtual void QuitMatch3Level() = 0; // back to the garden

    // ---- What windows show of it
    virtual void InitView(const Ref<SceneObject>& infinityIcon, engine::Text& levelNum, int data) const = 0;
    virtual void InitKey(SceneObject& key) const = 0;
    // Flies what was won beside the coins to its counter.
    virtual void InitCurrency(float duration, const SpaunSettings& spaunSettings) = 0;
    virtual void LoadCurrentBG(const Ref<engine::Sprite>& currentSprite, const Ref<SceneObject>& back) {}
};

class ITypeManager {
public:
    virtual ~ITypeManager() = default;
    virtual Ref<IMatch3Manager> GetCurrentMatch3Type() = 0;
    virtual void SetCurrentMatch3Type(Match3Type type) = 0;
    virtual Ref<IMatch3Manager> GetMatch3TypeByType(Match3Type type) const = 0;
    virtual Match3Type GetMatch3Type() const = 0;
};

// Knows the manager of each row, and which is played. The main one stands in for a row that has none.
class TypeManagerImpl : public engine::Asset, public ITypeManager {
public:
    struct Row {
        static void Describe(ClassInfo<Row>& c) { FIELDS(c, Type, GetSO); }
        Match3Type Type = Match3Type::Default;
        Ref<IMatch3Manager> GetSO;
    };
    static void Describe(ClassInfo<TypeManagerImpl>& c);

    Ref<IMatch3Manager> GetCurrentMatch3Type() override { return GetMatch3TypeByType(currentMatch3Type); }
    void SetCurrentMatch3Type(Match3Type type) override { currentMatch3Type = Find(type) ? type : Match3Type::Default; }
    Ref<IMatch3Manager> GetMatch3TypeByType(Match3Type type) const override;
    Match3Type GetMatch3Type() const override { return currentMatch3Type; }

private:
    Ref<IMatch3Manager> Find(Match3Type type) const;

    std::vector<Row> GetType;
    Match3Type currentMatch3Type = Match3Type::Default;
};
