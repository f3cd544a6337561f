// Draws all open scenes, each frame anew; what looks as before costs the graphics card nothing.
#pragma once

#include <string>

#include "engine/drawing/DrawList.h"

struct SDL_Renderer;

namespace engine {

class Batches;

class Renderer {
 public:
  static void BeginFrame();                          // a busy one may leave its drawing to the next
  static void SetLastLength(double frames);          // where all take long, each brings more new letters and pictures
  static void Draw();                                // tells what became visible even when nothing is drawn
  static void LetFade(const Object& gone);           // what goes at once is seen for a moment more, as it looks now
  static bool SavePicture(const std::string& path);  // of the last frame, as a PNG; works without a display, too
  static Pixels ReadPicture();

  // What is seen now stays, as one picture, while the cover comes over it: whatever goes meanwhile leaves no hole.
  // Until there is a cover it takes no touches, and stays for a moment at most.
  static void Hold(const Ref<Object>& cover = {});
  static void Release();
  static bool IsHeld();
  static bool AwaitsCover();

  static void SetResting(bool rests);  // nothing is drawn meanwhile: for tests that look only now and then
  static void SetShowing(bool shows);  // off: frames are made ready, pictures and all, but the card draws none
  static int CountTextures();          // that live: for finding leaks
  static int CountBatches();           // of the last frame: the fewer, the faster
  static float CountScreensPainted();  // of the last frame, what lies under others too: a weak card pays for each
  // Pictures are drawn on other threads. A frame that doesn't wait shows those that are ready, and never stalls.
  static void SetWaitsForPictures(bool waits);
  static void MakeReady(const Object& object);  // the pictures of what will soon roll by, its clips' too
  static void AwaitPictures();                  // until all are ready, for the frames to come
  static bool AwaitsPictures();                 // the last frame lacks some
  static bool MayLackPictures();                // it draws, and doesn't wait

  // For the window: the graphics card comes and goes with it.
  static void Open(SDL_Renderer* card);
  static void Close();
  static void ForgetTextures();  // the card lost them
  static void DrawAgain();       // the window lost its picture

 private:
  static bool TellBecameVisible();
  static void DrawGraphic(const DrawList::Item& item, Batches& batches);
};

}  // namespace engine
