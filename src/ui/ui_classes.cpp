#include "ui/ui_classes.h"

#include "ui/loading/loading_screens.h"
#include "ui/windows/ui_main_controller.h"

void AddUIClasses() {
    Classes::Add<BaseDialog>("BaseDialog");
    Classes::Add<UIHOLoadingScreen>("UIHOLoadingScreen");
    Classes::Add<UIMainController>("UIMainController");
    Classes::Add<UISceneLoadingScreen>("UISceneLoadingScreen");
}
