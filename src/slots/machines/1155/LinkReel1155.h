// One cell that spins by itself: a short column of symbols that moves down a strip. And the pool that feeds it.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"

class SlotSymbol;

class LinkReel1155 : public Component {
 public:
  enum class reelStatus { Stopped = 0, Spinning, StartSpin, StartStop };
  using CreateSymbolDelegate = std::function<Ref<SlotSymbol>(int symbolId)>;
  using ReturnSymbolDelegate = std::function<void(const Ref<SlotSymbol>&)>;

  Event<> OnSpin, OnStop;  // the second after the bounce
  CreateSymbolDelegate CreateSymbolFunction;
  ReturnSymbolDelegate ReturnSymbolFunction;

  int reelHeight = 3;
  int upperSymbolLength = 1, bottomSymbolLength = 1;  // hidden at the low end of the column, and at its high end
  float symbolHeight = 0, reelMaxSpeed = 100, reelAcceleration = 10;
  bool disableStopAnimation = false;
  float stopAnimDuration = 0.2f;                       // of each half of the bounce
  std::shared_ptr<const std::vector<int>> reelScheme;  // the strip, which its owner may lengthen
  int startIndex = 0;

  void Init();  // once all of the above is set
  void Spin();
  void Stop(int index);  // on this place of the strip
  bool IsStopped() const { return _status == reelStatus::Stopped; }
  Ref<SlotSymbol> getSymbol(int index) const { return symbols.at(index + upperSymbolLength); }

 private:
  void OnFrame() override;
  int getSymbolIdAtIndex(int index) const;
  float RestHeight(int place) const;
  void CreateSymbol(int stripIndex);
  void MoveSymbolsDown();
  void CreatNextSymbol();
  void StopAnimation();

  std::vector<Ref<SlotSymbol>> symbols;  // the lowest first
  int numOfSymbolsInReel = 5;
  int pointer = 0, stopOnIndex = 0;  // on the strip: what the first visible slot shows, and is to show
  float currentSpeed = 0;
  reelStatus _status = reelStatus::Stopped;
};

class SymbolPool1155 : public Designed {
 public:
  Ref<SlotSymbol> GetObjectFromPool(int id);  // none without a template
  void ReturnObjectToPool(const Ref<SlotSymbol>& symbol);

 private:
  std::vector<Ref<Object>> templates;                // entry k is that of symbol k + 1
  std::map<int, std::vector<Ref<SlotSymbol>>> pool;  // those that rest

  BOOST_DESCRIBE_CLASS(SymbolPool1155, (Designed), (), (), (templates))
};
