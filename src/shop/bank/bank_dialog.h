#pragma once
#include "ui/windows/base_dialog.h"

// Sells coins for real money. So far it is closed.
class BankDialog : public BaseDialog {
public:
    bool purchaseInProgress = false;
    int currentPage = 0; // 1: all packs
};
