/*
 * Declares the managers behind the rows of levels, one class for each kind of row. Match3Manager
 * implements most of IMatch3Manager and leaves open GetMatch3Level and RowName, which each row
 * must supply; OwnType, AddMatch3Level and the window and reward methods have defaults to
 * override. Callers work through the interface and reach the current row through the game
 * controller, so an override must keep what the shared flow relies on, above all that a win is
 * booked once.
 */
#pragma once
#include "match3/managers/type_manager.h"

// What all rows of levels have in common.
class Match3Manager : public engine::Asset, public IMatch3Manager {
public:
    static void Describe(ClassInfo<Match3Manager>& c) { c.Base<Asset>(); }

    std::string GetCurrentLevelID(int levelNum) const override;
    // Does nothing by default, for rows whose levels don't follow one another. CompleteMatch3Level
    // calls it on each win.
    void AddMatch3Level() override {}
    // Throws std::logic_error unless overridden, so it may be asked only of a row that keeps saved
    // data by key.
    Shared<AdditionalMatch3Data> GetMatch3Data(Match3Type type, const std::string& promoType) override;
    ProductMovementSource GetLevelProductMovementSource() const override;

    void ShowStartWindow() override;
    void LoadCurrentLevel() override;
    void Match3LevelStarted(bool started) override;
    bool IsMatch3LevelWasStarted() const override;
    void CompleteMatch3Level(Match3Engine::LevelFinishData& data) override;
    void LoseMatch3Level(std::string_view reason) override;
    // Goes straight back to the garden; a row that has something to show first overrides it and
    // must then see to QuitMatch3Level itself.
    void FinishInitLevel() override { QuitMatch3Level(); }
    void QuitMatch3Level() override;

    void InitView(const Ref<SceneObject>& infinityIcon, engine::Text& levelNum, int data) const override;
    void InitKey(SceneObject& key) const override;
    void InitCurrency(float duration, const SpaunSettings& spaunSettings) override;
    static void SetBackground(const Ref<engine::Sprite>& sprite, SceneObject& back);

protected:
    virtual std::string RowName() const = 0;
    // Goes to LevelLoadController when the start window opens and when a level is left, so a row
    // with a type of its own has to override it.
    virtual Match3Type OwnType() const { return Match3Type::Default; }
};

// Maud's ladder: each level pays a key, and gets a little easier for who keeps losing it.
class Match3ManagerImpl : public Match3Manager {
public:
    int GetMatch3Level() const override;
    void AddMatch3Level() override;
    void ShowStartWindow() override;
    void CompleteMatch3Level(Match3Engine::LevelFinishData& data) override;
    void LoseMatch3Level(std::string_view reason) override;
    void FinishInitLevel() override;

protected:
    std::string RowName() const override { return "Default"; }
};

// Single levels that a tutorial asks for.
class FueMatch3ManagerImpl : public Match3Manager {
public:
    int GetMatch3Level() const override;
    // Empty, so asking this row for a start window has no effect.
    void ShowStartWindow() override {}
    void CompleteMatch3Level(Match3Engine::LevelFinishData& data) override;
    void InitView(const Ref<SceneObject>& infinityIcon, engine::Text& levelNum, int data) const override;

protected:
    std::string RowName() const override { return "FUE"; }
};

// The levels of an event, which pay in its currency.
class AdditionalMatch3Manager : public Match3Manager {
public:
    static void Describe(ClassInfo<AdditionalMatch3Manager>& c);
    int GetMatch3Level() const override;
    std::string GetCurrentLevelID(int levelNum) const override;
    void AddMatch3Level() override;
    Shared<AdditionalMatch3Data> GetMatch3Data(Match3Type type, const std::string& promoType) override;
    void InitKey(SceneObject& key) const override;
    void InitCurrency(float duration, const SpaunSettings& spaunSettings) override;

protected:
    std::string RowName() const override;
    Match3Type OwnType() const override { return Type; }

private:
    // Read from the asset through Describe, so one class can serve several types; Event holds
    // where the asset gives none.
    Match3Type Type = Match3Type::Event;
};
