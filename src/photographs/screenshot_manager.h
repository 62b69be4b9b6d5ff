#pragma once

#include <memory>

#include "core/mono_singleton.h"

class Canvas;
class Texture;

// Takes pictures of the world, for photographs.
class ScreenshotManager : public MonoSingleton<ScreenshotManager> {
public:
    // Where the picture lies, a PNG that the caller removes (PrivateCopies), and the same as a texture. No texture: it
    // has failed, as the player has been told, and no file is there.
    using OnPicture = std::function<void(const std::string& path, std::shared_ptr<Texture> picture)>;

    // Shows the world as it is at the end of this frame, and of the interface no more than what stands on that canvas.
    // Always answers.
    void TakeProcess(OnPicture callback, const Canvas* with = nullptr);

private:
    static Routine Capture(OnPicture callback, Ref<const Canvas> with);
};
