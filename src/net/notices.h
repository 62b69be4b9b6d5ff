#pragma once

// Whether the publisher has news for the player: the header's menu wears a badge then.
class Notices {
public:
    static inline bool IsNew = false;
    // Asks the publisher. The header follows the answer.
    static void RefreshNotice();
};
