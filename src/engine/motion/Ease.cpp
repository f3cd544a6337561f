/*
 * Turns a share of time into a share of the way. Apply reads family and direction out of the
 * enum's number, so Families must keep the enum's order, with In, Out and InOut side by side for
 * each family.
 */
#include "engine/motion/Ease.h"

namespace engine {
namespace {

constexpr double Pi = 3.14159265358979323846;

using Curve = double (*)(double);

// Every family is given by how it sets off; the rest follows by turning that around.
double Sine(double t) {
  return 1 - std::cos(t * Pi / 2);
}
double Quad(double t) {
  return t * t;
}
double Cubic(double t) {
  return t * t * t;
}
double Quart(double t) {
  return t * t * t * t;
}
double Quint(double t) {
  return t * t * t * t * t;
}
double Expo(double t) {
  return std::pow(2, 10 * t - 10);
}
double Circ(double t) {
  return 1 - std::sqrt(1 - t * t);
}
double Back(double t) {
  constexpr double Overshoot = 1.70158;
  return t * t * ((Overshoot + 1) * t - Overshoot);
}
double Elastic(double t) {
  return -std::pow(2, 10 * t - 10) * std::sin((t * 10 - 10.75) * 2 * Pi / 3);
}
double Bounce(double t) {
  struct Arc {
    double end, middle, low;  // times in elevenths of four
  };
  constexpr Arc Arcs[] = {{1, 0, 0}, {2, 1.5, 0.75}, {2.5, 2.25, 0.9375}, {3, 2.625, 0.984375}};
  // Counts from the far end: t = 0.5 gives 1.375, inside the second arc, so 1 - 0.75 - 0.015625 =
  // 0.234375.
  double back = (1 - t) * 2.75;
  const Arc* arc = Arcs;
  while (back >= arc->end) ++arc;
  return 1 - arc->low - (back - arc->middle) * (back - arc->middle);
}

constexpr Curve Families[] = {Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce};

}  // namespace

double Apply(Ease ease, double time) {
  // Catches NaN as well. The ends are fixed here because Expo(0) is 2^-10, not 0.
  if (!(time > 0)) return 0;
  if (time >= 1) return 1;
  if (ease == Ease::Linear) return time;
  // InOutQuad lies 5 after InSine: 5 / 3 = 1 picks Quad, 5 % 3 = 2 the joined halves. Linear would
  // give -1.
  int place = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
  Curve in = Families[place / 3];
  switch (place % 3) {
    case 0:
      return in(time);
    case 1:
      return 1 - in(1 - time);
    default:
      return time < 0.5 ? in(2 * time) / 2 : 1 - in(2 - 2 * time) / 2;
  }
}

}  // namespace engine
