#pragma once
#include "economy/windows/reward_dialog.h"
#include "shop/bank/bank_filters.h"
#include "shop/bank/bank_parameters.h"

class UIProductsContainer;
namespace engine {
class ClipPlayer;
class ScrollRect;
class Text;
} // namespace engine

// Captain Rook's stall: crates and coins for real money. The first page has a few crates, the second all of them.
class BankDialog : public BaseDialog {
public:
    struct Page {
        static void Describe(ClassInfo<Page>& c);
        Ref<SceneObject> root, packsLayout;
        std::vector<Ref<SceneObject>> others; // seen with it
        int packsCapacity = 0;                // below 1: any number
        Ref<UIProductsContainer> coinsContainer;
        Ref<engine::ScrollRect> scroll;
        Ref<SceneObject> more; // leads on, when there are other crates
    };
    static void Describe(ClassInfo<BankDialog>& c);
    // With SourceParameters, whether the HUD comes back when it closes, and how many coins the player lacks for what he
    // wanted.
    void Open(PopupCallback onClose, Params param) override;
    using BaseDialog::Open;
    void OnOpen(const Params& param) override;
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    void Close() override;

    void LookMoreButton();
    void OpenMainPage();
    void OnInfoButtonClicked();
    void OpenPage(int index);
    int GetCurrentPage() const { return _currentPage; }
    bool IsPromoOffer(const std::string& offerId) const;
    bool BuyPurchaseProcessStarted = false; // since it was opened

private:
    void FillProgressionOfferPacks();
    void UpdateSpecialOfferPacks();
    void Refill();
    void ShowLacking();
    IBankFilter& ChooseFilter();
    void TrackOpening() const;
    void ShowAds();

    std::vector<Page> pages;
    std::string _bankOfferPlacement = "common";
    Ref<SceneObject> dailyBonusContainer, fortuneWheelContainer;
    Ref<engine::Text> sloganText;
    Ref<DefaultFilter> defaultFilter;
    Ref<BankFiltersSO> bankFilters;

    int _currentPage = -1;
    PackViews _allPacks;
    Shared<IOffer> _offer;
    OfferPacks _packs, _progressionOfferPacks;
    bool _showHUDOnClose = false;
    int _wantedCoins = 0; // the price of what the player came for; 0: he only looks
};

// The captain answers.
class BankInfoDialog : public BaseDialog {
public:
    struct QuestionData {
        std::string questionKey, answerKey;
    };
    static void Describe(ClassInfo<BankInfoDialog>& c);
    void OnOpen(const Params& param) override;
    void OnNextQuestionClicked() { SelectQuestion(_curQuestionIndex + 1); }
    void OnPrevQuestionClicked() { SelectQuestion(_curQuestionIndex - 1); }
    void SelectQuestion(int index);
    void SwitchText();

private:
    void GenerateQuestions();
    Ref<engine::Text> _questionText, _descriptionText, _numberText;
    Ref<engine::ClipPlayer> _textBodyAnimation;
    std::string _localizationSheetTitle = "Collections", questionKeyMask = "BankFaq.q{0}.question",
                answerKeyMask = "BankFaq.q{0}.answer";
    int _curQuestionIndex = 0;
    std::vector<QuestionData> questionDataList;
};

// What came of a purchase.
class BankRewardDialog : public RewardDialog {};
