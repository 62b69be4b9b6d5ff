#pragma once

#include <memory>

#include "core/mono_singleton.h"

class Texture;

// Takes pictures of the screen, for photographs.
class ScreenshotManager : public MonoSingleton<ScreenshotManager> {
public:
    // Where the picture lies, a PNG that the caller removes (PrivateCopies), and the same as a texture. No texture: it
    // has failed, and no file is there.
    using OnPicture = std::function<void(const std::string& path, std::shared_ptr<Texture> picture)>;

    // Shows the screen as it is at the end of this frame. Always answers.
    void TakeProcess(OnPicture callback);

private:
    static Routine Capture(OnPicture callback);
};
