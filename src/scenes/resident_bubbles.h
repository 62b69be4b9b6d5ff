#pragma once

class MainController;

// The two bubbles that the world hangs over residents who have time for the player, one of each kind at a time. The
// main scene's tick calls both.
namespace ResidentBubbles {
// Somebody would like a photograph, from the next camera quest's time on until it was taken.
void AskForPhotograph(MainController& world);
// Somebody says something now and then, the least dressed first.
void Speak(MainController& world);
// The player has listened: as they leave, so does the bubble of whom they looked at.
void EndSpeech(MainController& world);
}  // namespace ResidentBubbles
