#pragma once

// The windows of the maker's account. So far they never open.
class QuillonIdOverlayManager {
public:
    static inline bool isOverlayOpen = false;
};
