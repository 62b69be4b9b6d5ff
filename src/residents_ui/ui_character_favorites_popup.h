#pragma once

#include "ui/ui_base.h"

// Chooses up to four favourites who come to somebody's side.
class UICharacterFavoritesPopup : public UIBase {
public:
    struct UIArgument : Argument {
        std::string m_key;                                                // of the resident whom they come to
        std::function<void(const std::vector<std::string>&)> m_callback;  // with the keys of those chosen, in order
    };
};
