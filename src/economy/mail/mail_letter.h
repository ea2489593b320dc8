#pragma once
#include "prelude.h"

class Mail;
namespace engine {
class Image;
class Text;
} // namespace engine

// The words and the picture of a letter, in whichever window shows it.
class MailLetter : public Component {
public:
    static void Describe(ClassInfo<MailLetter>& c);
    void Show(Mail& mail);

private:
    Ref<engine::Text> titleTextElement;
    std::vector<Ref<engine::Text>> textElements; // a line each
    Ref<engine::Image> mailImage;
    Ref<SceneObject> bubbleGO; // only with a picture
    bool dontUseNativeSize = false;
};

// Telling one's friends of a chapter that is done, where the device can do that.
namespace ChapterSharing {
// One of the two is shown.
void UpdateButtons(const std::string& chapterId, const Ref<SceneObject>& shareButton, const Ref<SceneObject>& okButton);
void Share(const std::string& chapterId);
} // namespace ChapterSharing
