#include "engine/interface/clipboard.h"

#include <SDL.h>

#include "engine/log.h"

namespace {
// Without a picture there is no device to ask, and what is copied stays in the game.
class DeviceClipboard : public Clipboard {
public:
    void Copy(const std::string& text) override {
        m_text = text;
        if (HasDevice() && SDL_SetClipboardText(text.c_str()) != 0)
            Log::Warning("other programs don't get what was copied: {}", SDL_GetError());
    }
    std::string Text() const override {
        if (!HasDevice()) return m_text;
        char* const text = SDL_GetClipboardText();
        std::string copied = text ? text : "";
        SDL_free(text);
        return copied;
    }

private:
    static bool HasDevice() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

    std::string m_text;
};
}  // namespace

Clipboard& Clipboard::Instance() {
    static DeviceClipboard clipboard;
    return s_replacement ? *s_replacement : clipboard;
}
