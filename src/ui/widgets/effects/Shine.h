// A band of light that crosses a picture, and the component that plays it again and again.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Routine.h"

// All who get the material of one path share it, and with it where the light stands.
class ShineUtil {
 public:
  static void ShineOnGameObject(const Ref<Object>& object, float width, float duration, const std::string& path);
  static void ShineOnMono(const Ref<Component>& behaviour, float width, float duration, const std::string& path);
  static std::shared_ptr<Material> CreatMaterial(const std::string& path);
  static void AssignMaterial(const Ref<Object>& object, const std::shared_ptr<Material>& material);
  static Routine ShineRoutine(std::shared_ptr<Material> material, float duration);
};

// Draws the eye to its object every few seconds: a sweep of light, a pulse, or both.
class ScaleShineByTime : public Component {
 public:
  bool isUiRestrict = false;  // shines only while its feature is unlocked

  bool useScale = false;
  Vec2 scaleIn;                                     // the largest
  float scaleInSpeed = 0.5f, scaleOutSpeed = 0.5f;  // seconds to get there and back
  int scaleRepeatEachX = 1;                         // seconds
  float delay = 0;                                  // before the first pulse

  bool useShineShader = false;
  std::string shaderName;  // below "Shaders/"
  float shineShaderWidth = 0.1f;
  float shineShaderSpeed = 0.2f;  // seconds that a sweep takes
  int shineReapetEachX = 1;       // seconds

  void StartMethods();
  void ShineReapet();
  void ScaleReapet();
  void Scale();
  void UnlockedOrLockedUIRestriction(bool isUnlocked);

 protected:
  void OnEnabled() override;
  void OnStart() override;
  void OnDisabled() override;

 private:
  void Shine();
  Vec2 orginalScale;
  BOOST_DESCRIBE_CLASS(ScaleShineByTime, (Component),
                       (isUiRestrict, useScale, scaleIn, scaleInSpeed, scaleOutSpeed, scaleRepeatEachX, delay,
                        useShineShader, shaderName, shineShaderWidth, shineShaderSpeed, shineReapetEachX),
                       (), ())
};
