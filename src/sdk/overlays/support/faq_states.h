#pragma once
#include "sdk/overlays/support/support_state.h"

// Looking for an answer.
namespace QuillonSDK {

// The first one: fetches the answers, or takes those that lie on the device. Whoever can't have them may write a
// letter.
class FaqLoadingScreenState : public SupportOverlayState {
public:
    void OnEnterState(SupportOverlayController& controller) override;

protected:
    void OnGivenUp() override { OnQuitButtonClick(); }

private:
    void OnInit(const ServerResponse<Faq>& response);
    void Show(std::vector<Topic> topics);
    void OnFailure();
};

// A page with answers below the search.
class BaseFaqState : public SupportOverlayState {
public:
    using SupportOverlayState::SupportOverlayState;
    void OnEnterState(SupportOverlayController& controller) override;

protected:
    virtual std::string Title() const = 0;
    virtual std::string FaqId() const { return {}; } // the answer that a letter would be about
    // What all these pages have in common.
    void Connect(const Ref<BaseFaqListWindow>& window);
    void OnQuestionSelected(const std::string& questionId);
    void OnGivenUp() override { opening.reset(); }
    void TransitionToFormWithConfirm();
    void TransitionToListWithConfirm();

private:
    void Confirm(Action<> goOn);
    void LoadImages(const Shared<Question>& question);
    void OnImageSettled(const Shared<Question>& question);

    Ref<BaseFaqListWindow> list;
    std::unique_ptr<Watched> opening; // owns the pictures that are on their way
    ImagesByUrl images;
    size_t loadCount = 0;
};

class FaqListState : public BaseFaqState {
public:
    void OnEnterState(SupportOverlayController& controller) override;

protected:
    std::string Title() const override;
};

class TopicState : public BaseFaqState {
public:
    TopicState(Shared<SupportOverlayState> previousState, Topic topic)
        : BaseFaqState(std::move(previousState)), topic(std::move(topic)) {}
    void OnEnterState(SupportOverlayController& controller) override;

protected:
    std::string Title() const override { return topic.title; }

private:
    const Topic topic;
};

class QuestionState : public BaseFaqState {
public:
    QuestionState(Shared<SupportOverlayState> previousState, Shared<Question> question, ImagesByUrl images)
        : BaseFaqState(std::move(previousState)), question(std::move(question)), shownImages(std::move(images)) {}
    void OnEnterState(SupportOverlayController& controller) override;

protected:
    std::string Title() const override;
    std::string FaqId() const override { return question->id; }

private:
    void OnImageClick(const std::vector<Shared<engine::Texture>>& sprites);
    const Shared<Question> question;
    const ImagesByUrl shownImages;
};

} // namespace QuillonSDK
