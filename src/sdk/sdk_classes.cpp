#include "sdk/sdk_classes.h"

#include "sdk/configs/quillon_config_manager.h"

void AddSdkClasses() { Classes::Add<QuillonConfigManager>("QuillonConfigManager"); }
