#pragma once

// Steps of a journey for looking at windows without playing up to them:
//     window ShopDialog                    it opens. Also: window ShopDialog queued, window ShopDialog closed
//     wait window ShopDialog               it is open and stands still
//     wait window ShopDialog closed        it is gone, or was never there
//     tooltip leftBottom/journal           says something about that element
//     news Quests                          something new waits
//     album FOLDER                         pictures of the window in front on four shapes, unless FOLDER has them;
//                                          or on these: album FOLDER 1080x1920 1080x2400
//     shapes shop                          a picture on each of the four screen shapes; ends on the usual one.
//                                          An upright screen isn't turned: one picture
void AddWindowSteps();
