/*
 * Plays clips through OpenAL, while the engine's own clock decides where each sound is and when it
 * ends, so a sound finishes even if no device plays it. A clip is made from a file's bytes or from
 * samples; Play gives the source a Voice, whose Begin takes a voice of the device. Step must run
 * every frame: it moves positions on, starts sounds whose clip was still being unpacked, feeds
 * tunes and raises OnFinished. Short files are unpacked whole on one worker thread, and files of
 * six seconds or more are streamed from there in pieces.
 */
#include "engine/platform/Sound.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/efx.h>
#include <sndfile.h>

#include "engine/basics/Clock.h"
#include "engine/basics/Workers.h"
#include "engine/content/Describe.h"

namespace engine {

REGISTER_COMPONENT(SoundSource);

namespace {

constexpr float Silence = -80;
// From this length on a file is streamed, and Unpack never takes more than this from a shorter
// one.
constexpr double SecondsOfTune = 6;
constexpr double SecondsOfLongest = 3600;  // a file that claims more is damaged
constexpr double SecondsKept = 30;         // of unpacked sounds: beyond that, those not heard for longest are let go
constexpr double UnnoticedDelay = 0.1;     // a sound that begins so late is still played from its start

// 0 dB gives 1, -20 dB gives 0.1, and -80 dB gives a true 0 instead of 0.0001.
float GainOf(float decibels) {
  return decibels <= Silence ? 0 : std::pow(10.0f, decibels / 20);
}

// Its single thread runs the jobs one after another: so the pieces of a tune come in order, and
// Close can wait for all earlier jobs with an empty one. It is never deleted, so it is still there
// when the process ends.
Workers& Unpacker() {
  static auto* unpacker = new Workers(1);
  return *unpacker;
}

// The loudspeaker, opened for the first sound. Without one, sounds have their length and their end all the same.
class Speaker {
 public:
  static Speaker& Get() {
    static auto* speaker = new Speaker;
    return *speaker;
  }
  bool IsOpen() const { return _context != nullptr; }

 private:
  Speaker() {
    if (std::getenv("VORA_SILENT")) return;
    _device = alcOpenDevice(nullptr);
    // A list of name and value, ended by 0: no voice needs a way to an effect, as none is used
    // here.
    constexpr ALCint WithoutEffects[] = {ALC_MAX_AUXILIARY_SENDS, 0, 0};
    if (_device) _context = alcCreateContext(_device, WithoutEffects);
    if (!_context || !alcMakeContextCurrent(_context)) {
      Console::Log("No sound device: playing silently");
      _context = nullptr;
    }
    if (_context) alListenerf(AL_GAIN, 0.7f);  // room for many sounds at once: together they stay below full scale
    std::atexit([] { Get().Close(); });
  }
  // The library bears neither being left open nor a call after its end.
  void Close() {
    // The jobs make buffers on the device, so those already queued must end before the context
    // goes.
    Unpacker().Do([] {}).wait();
    alcMakeContextCurrent(nullptr);
    // From here on IsOpen is false, and a late Begin leaves the device alone.
    if (_context) alcDestroyContext(std::exchange(_context, nullptr));
    if (_device) alcCloseDevice(std::exchange(_device, nullptr));
  }
  ALCdevice* _device = nullptr;
  ALCcontext* _context = nullptr;
};

// Reads a sound file that lies in memory.
struct MemoryFile {
  // Only a reference: the bytes must outlive this reader and whatever was opened with it.
  const std::string& bytes;
  sf_count_t at = 0;

  static SF_VIRTUAL_IO Access() {
    SF_VIRTUAL_IO io{};
    io.get_filelen = [](void* self) { return static_cast<sf_count_t>(static_cast<MemoryFile*>(self)->bytes.size()); };
    io.seek = [](sf_count_t offset, int whence, void* self) {
      auto& file = *static_cast<MemoryFile*>(self);
      auto size = static_cast<sf_count_t>(file.bytes.size());
      // Kept between 0 and the size whatever a damaged file asks for, so the rest that read
      // computes is never negative.
      file.at = std::clamp<sf_count_t>(offset + (whence == SEEK_CUR   ? file.at
                                                 : whence == SEEK_END ? size
                                                                      : 0),
                                       0, size);
      return file.at;
    };
    io.read = [](void* into, sf_count_t count, void* self) {
      auto& file = *static_cast<MemoryFile*>(self);
      // At 90 of 100 bytes, a wish for 64 brings 10; at the end it brings 0.
      count = std::min<sf_count_t>(count, static_cast<sf_count_t>(file.bytes.size()) - file.at);
      std::memcpy(into, file.bytes.data() + file.at, static_cast<size_t>(count));
      file.at += count;
      return count;
    };
    io.write = [](const void*, sf_count_t, void*) { return sf_count_t{0}; };
    io.tell = [](void* self) { return static_cast<MemoryFile*>(self)->at; };
    return io;
  }
};

// The device copies the samples, so the vector may go afterwards; the buffer belongs to the
// caller. Anything but two channels is taken as mono, and FromBytes lets only one or two pass.
ALuint ToDevice(const std::vector<short>& samples, int channels, int perSecond) {
  ALuint buffer = 0;
  alGenBuffers(1, &buffer);
  alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
               static_cast<ALsizei>(samples.size() * sizeof(short)), perSecond);
  return buffer;
}

ALuint Unpack(const std::string& bytes) {
  MemoryFile file{bytes};
  SF_VIRTUAL_IO io = MemoryFile::Access();
  SF_INFO info{};
  SNDFILE* opened = sf_open_virtual(&io, SFM_READ, &info, &file);
  if (!opened) return 0;
  // The length comes from the file, so it is capped before memory is taken: at 44100 Hz at most
  // 264600 frames. If fewer can be read, the rest stays silent.
  auto frames = std::min(info.frames, static_cast<sf_count_t>(SecondsOfTune * info.samplerate));
  std::vector<short> samples(static_cast<size_t>(frames * info.channels));
  sf_readf_short(opened, samples.data(), frames);
  sf_close(opened);
  return ToDevice(samples, info.channels, info.samplerate);
}

bool IsReady(const auto& future) {
  return future.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

using SharedBytes = std::shared_ptr<const std::string>;

// Gives a tune piece by piece: whole, the lobby's would take 20 MB. It works on the unpacker's thread.
class TuneReader {
 public:
  struct Piece {
    std::vector<short> samples;  // none at the end
    int channels = 0, perSecond = 0;
  };

  // Nothing is opened yet. That happens in the first Next, on the worker, so the frame that starts
  // a tune doesn't wait for a decoder.
  TuneReader(SharedBytes bytes, double position) : _bytes(std::move(bytes)), _start(position) {}
  ~TuneReader() {
    if (_opened) sf_close(_opened);
  }
  // A copy would close the same file twice, and the open file holds the address of this object's
  // _file.
  TuneReader(const TuneReader&) = delete;
  TuneReader& operator=(const TuneReader&) = delete;

  Piece Next(bool loops) {
    // A file that can't be opened looks like one at its end: a piece without samples.
    if (!_opened && !Open()) return {};
    std::vector<short> samples = Read();
    // The last piece before the end may be short; the call after it finds nothing, goes back to
    // the start and reads from there.
    if (samples.empty() && loops && sf_seek(_opened, 0, SEEK_SET) == 0) samples = Read();
    return {std::move(samples), _info.channels, _info.samplerate};
  }

 private:
  static constexpr sf_count_t FramesOfPiece = 32768;  // 0.7 s: a frame brings one, however long it has taken

  bool Open() {
    SF_VIRTUAL_IO io = MemoryFile::Access();
    _opened = sf_open_virtual(&io, SFM_READ, &_info, &_file);
    // From seconds to frames: 10 s at 44100 Hz is frame 441000. This is how a paused tune goes on
    // where it was.
    if (_opened && _start > 0) sf_seek(_opened, static_cast<sf_count_t>(_start * _info.samplerate), SEEK_SET);
    return _opened;
  }
  std::vector<short> Read() {
    std::vector<short> samples(static_cast<size_t>(FramesOfPiece * _info.channels));
    // Cut to what was read, so an empty vector means the end.
    samples.resize(static_cast<size_t>(sf_readf_short(_opened, samples.data(), FramesOfPiece) * _info.channels));
    return samples;
  }

  SharedBytes _bytes;
  double _start;
  // Refers to the string in _bytes, which must therefore be declared, and so initialised, before
  // it.
  MemoryFile _file{*_bytes};
  SF_INFO _info{};
  SNDFILE* _opened = nullptr;
};

// Keeps a voice of the device supplied with a tune.
class TuneStream {
 public:
  TuneStream(SharedBytes bytes, double position) : _reader(std::make_shared<TuneReader>(std::move(bytes), position)) {}
  ~TuneStream() { alDeleteBuffers(static_cast<ALsizei>(_pieces.size()), _pieces.data()); }
  TuneStream(const TuneStream&) = delete;
  TuneStream& operator=(const TuneStream&) = delete;

  // Takes back what was heard, and adds at most one piece.
  void Feed(ALuint device, bool loops) {
    ALint heard = 0, state = 0;
    alGetSourcei(device, AL_SOURCE_STATE, &state);
    // What was heard must leave the queue before alSourcePlay below, because a stopped voice
    // starts again at the head of its queue.
    for (alGetSourcei(device, AL_BUFFERS_PROCESSED, &heard); heard > 0; --heard) {
      ALuint piece = 0;
      alSourceUnqueueBuffers(device, 1, &piece);
      alDeleteBuffers(1, &piece);
      std::erase(_pieces, piece);
    }
    if (_next.valid() && IsReady(_next)) {
      auto [samples, channels, perSecond] = _next.get();
      // At the end nothing is queued. Later frames ask again, so a loop that is switched on late
      // still gets its pieces.
      if (samples.empty()) return;
      alSourceQueueBuffers(device, 1, &_pieces.emplace_back(ToDevice(samples, channels, perSecond)));
      if (state != AL_PLAYING) alSourcePlay(device);  // at first, and after the game has stalled
    }
    // One request at a time: the reader has a single position and must not serve two jobs at once.
    if (!_next.valid() && _pieces.size() < PiecesAhead)
      _next = Unpacker().Do([reader = _reader, loops] { return reader->Next(loops); });
  }

 private:
  // At 44100 Hz three pieces are 3 * 32768 / 44100 = 2.2 s, which is how long the game may stall
  // before the tune breaks off.
  static constexpr size_t PiecesAhead = 3;

  // Shared with the job under way, which may outlast this stream when the source is stopped.
  std::shared_ptr<TuneReader> _reader;
  std::future<TuneReader::Piece> _next;
  std::vector<ALuint> _pieces;
};

// Opening a Vorbis or an Opus file builds its decoder, and a machine has dozens. Its first page tells rate and
// channels, and its last one the length.
std::optional<SF_INFO> ReadOggHead(std::string_view bytes) {
  // Places in the first page, whose head has 27 bytes and one more for the length of its only
  // packet, so the packet begins at 28; FramesSoFar counts from the start of the last page.
  constexpr size_t Kind = 28, OpusChannels = 37, OpusLeadIn = 38, Channels = 39, Rate = 40, PageHead = 27,
                   FramesSoFar = 6;
  // The length is given because the text holds a zero, at which it would otherwise end.
  constexpr std::string_view LastPage{"OggS\0\4", 6};
  constexpr int OpusRate = 48000;
  size_t last = bytes.rfind(LastPage);
  // The last page must begin after byte 43 and have its whole head: that keeps all the reads below
  // inside the bytes. Whatever fails here is opened by ReadHead in the usual way.
  if (!bytes.starts_with("OggS") || last == bytes.npos || last < Rate + 4 || last + PageHead > bytes.size()) return {};
  bool isOpus = bytes.substr(Kind, 8) == "OpusHead";
  if (!isOpus && bytes.substr(Kind, 7) != "\1vorbis") return {};
  SF_INFO info{.channels = bytes[isOpus ? OpusChannels : Channels]};
  // Copied byte by byte, as the numbers may lie at odd addresses; this counts on a machine that is
  // little-endian like the format.
  std::memcpy(&info.samplerate, &bytes[Rate], sizeof(info.samplerate));
  std::memcpy(&info.frames, &bytes[last + FramesSoFar], sizeof(info.frames));
  if (!isOpus) return info;
  if (info.samplerate <= OpusRate / 2) return {};  // the decoder chooses another rate
  std::uint16_t leadIn = 0;
  std::memcpy(&leadIn, &bytes[OpusLeadIn], sizeof(leadIn));
  info.samplerate = OpusRate;
  // Opus counts frames at 48000 Hz and includes the lead-in, which is not heard: 480312 less 312
  // is 480000, or 10 s.
  info.frames -= leadIn;
  return info;
}

SF_INFO ReadHead(const std::string& bytes) {
  if (auto info = ReadOggHead(bytes)) return *info;
  MemoryFile file{bytes};
  SF_VIRTUAL_IO io = MemoryFile::Access();
  SF_INFO info{};
  SNDFILE* opened = sf_open_virtual(&io, SFM_READ, &info, &file);
  // All zero, and FromBytes refuses a clip without frames.
  if (!opened) return {};
  sf_close(opened);
  return info;
}

class LoadedClip : public SoundClip {
 public:
  ~LoadedClip() override { DropBuffer(); }

  // The files that are unpacked, the last played at the end.
  static std::vector<LoadedClip*>& Unpacked() {
    // Plain pointers that own nothing: a clip takes itself out in DropBuffer, which its destructor
    // calls.
    static auto* clips = new std::vector<LoadedClip*>;
    return *clips;
  }
  void DropBuffer() {
    // Waits for a job under way, since nobody else would delete the buffer that it makes.
    if (_unpacking.valid()) _buffer = _unpacking.get();
    if (_buffer) alDeleteBuffers(1, &_buffer);
    _buffer = 0;
    if (_bytes) std::erase(Unpacked(), this);  // the sound of a film that nobody awaits any more ends on another thread
  }
  double Seconds() const override { return _perSecond > 0 ? static_cast<double>(_frames) / _perSecond : 0; }

  // The samples reach the sound device when the clip is first played. A file is unpacked on another thread, since that
  // takes milliseconds: until then there is no buffer.
  ALuint Buffer() {
    if (!_samples.empty()) _buffer = ToDevice(std::exchange(_samples, {}), 1, _perSecond);
    // The job holds the bytes itself, so they stay even if the clip goes.
    if (_bytes && !_buffer && !IsUnpacking()) _unpacking = Unpacker().Do([bytes = _bytes] { return Unpack(*bytes); });
    if (IsUnpacking() && !IsBusy()) _buffer = _unpacking.get();
    std::erase(Unpacked(), this);
    // Clips of samples are not listed, as their samples were given away above and could not be
    // unpacked a second time.
    if (_bytes) Unpacked().push_back(this);
    return _buffer;
  }
  bool IsUnpacking() const { return _unpacking.valid(); }
  bool IsBusy() const { return IsUnpacking() && !IsReady(_unpacking); }
  bool IsTune() const { return _bytes && Seconds() >= SecondsOfTune; }

  SharedBytes _bytes;  // none when it was made of samples
  std::vector<short> _samples;
  std::int64_t _frames = 0;
  int _perSecond = 0;

 private:
  std::future<ALuint> _unpacking;
  ALuint _buffer = 0;
};

struct SoundState {
  std::map<std::string, float, std::less<>> groups;
  std::vector<Ref<SoundSource>> playing;
  // Also holds back sounds that begin meanwhile; SetPaused starts them later.
  bool paused = false;
};

SoundState& State() {
  static SoundState state;
  return state;
}

// Lets at most one clip go per call, and Step calls it every frame. Seven clips of 5 s are 35 s:
// the one unheard for longest goes and 30 s stay. Busy clips are passed over because DropBuffer
// would wait for them, and playing ones because their buffer is in use.
void DropOldestSound(const auto& isPlaying) {
  auto& clips = LoadedClip::Unpacked();
  double seconds = 0;
  for (auto* clip : clips) seconds += clip->Seconds();
  if (seconds <= SecondsKept) return;
  auto oldest = std::ranges::find_if(clips, [&](auto* clip) { return !clip->IsBusy() && !isPlaying(clip); });
  if (oldest != clips.end()) (*oldest)->DropBuffer();
}

float GroupGain(const std::string& group) {
  // Multiplied gains are added decibels: -20 in the group and -20 in Master give 0.1 * 0.1 = 0.01,
  // or -40.
  return GainOf(SoundGroup::Volume(group)) * GainOf(SoundGroup::Volume("Master"));
}

}  // namespace

SoundClipPtr SoundClip::FromBytes(std::string bytes, std::string name) {
  SF_INFO info = ReadHead(bytes);
  // Only the head has been read so far: an unreadable file has no frames and ends here, and damage
  // further on shows when it is played.
  if (info.frames <= 0 || info.channels < 1 || info.channels > 2) return nullptr;
  if (info.samplerate <= 0 || static_cast<double>(info.frames) / info.samplerate > SecondsOfLongest) return nullptr;
  auto clip = std::make_shared<LoadedClip>();
  clip->name = std::move(name);
  clip->_bytes = std::make_shared<const std::string>(std::move(bytes));
  clip->_frames = info.frames;
  clip->_perSecond = info.samplerate;
  return clip;
}

SoundClipPtr SoundClip::FromSamples(std::vector<float> mono, int perSecond, std::string name) {
  if (mono.empty() || perSecond <= 0) return nullptr;
  auto clip = std::make_shared<LoadedClip>();
  clip->name = std::move(name);
  clip->_frames = static_cast<std::int64_t>(mono.size());
  clip->_perSecond = perSecond;
  clip->_samples.reserve(mono.size());
  // Clamped before the cast, so 1.5 becomes 32767 and doesn't overflow. NaN would pass the clamp,
  // so what isn't finite becomes silence.
  for (float sample : mono)
    clip->_samples.push_back(std::isfinite(sample) ? static_cast<short>(std::clamp(sample, -1.0f, 1.0f) * 32767) : 0);
  return clip;
}

// What sounds of a source: where it is in its clip by the engine's clock, and the device's voice that follows.
struct SoundSource::Voice {
  SoundClipPtr clip;
  ALuint device = 0;
  std::optional<TuneStream> tune;
  double position = 0;
  bool playing = false;
  bool awaitsClip = false;
  bool deviceLoops = false;

  ~Voice() { Silence(); }
  void Silence() {
    if (!device) return;
    // The voice goes before the tune, because buffers can't be deleted while a voice still has
    // them queued.
    alDeleteSources(1, &device);
    tune.reset();
    device = 0;
    deviceLoops = false;
  }
  void Begin(const SoundSource& source) {
    auto* loaded = dynamic_cast<LoadedClip*>(clip.get());
    // May be called again at any time: a voice that has its device stays as it is.
    if (!loaded || !Speaker::Get().IsOpen() || device) return;
    ALuint buffer = loaded->IsTune() ? 0 : loaded->Buffer();
    // True while the worker is busy, and Step then calls Begin again. For a file that can't be
    // unpacked it turns false, and the source runs on unheard to its end.
    awaitsClip = loaded->IsUnpacking();
    if (!buffer && !loaded->IsTune()) return;
    // Clears an older error, so that the check below speaks of alGenSources alone.
    alGetError();
    alGenSources(1, &device);
    if (alGetError() != AL_NO_ERROR) {  // more at once than the device can: this one runs on unheard
      device = 0;
      return;
    }
    alSourcei(device, AL_SOURCE_RELATIVE, AL_TRUE);
    if (loaded->IsTune()) tune.emplace(loaded->_bytes, position);
    // Volume and pitch are set before the first sample is heard.
    Follow(source);
    // A tune has nothing queued yet; Feed starts it with its first piece.
    if (tune) return;
    alSourcei(device, AL_BUFFER, static_cast<ALint>(buffer));
    // A clip that was ready after 0.05 s is played from its start, one that took 0.4 s from there
    // on, in step with the clock.
    alSourcef(device, AL_SEC_OFFSET, position < UnnoticedDelay ? 0 : static_cast<float>(position));
    if (!State().paused) alSourcePlay(device);
  }
  void Follow(const SoundSource& source) {
    // Tunes never loop on the device, which would repeat only the queued pieces; their reader goes
    // back to the start instead.
    if (!device) return;
    // Only when it changes: the device makes the caller wait until it has mixed.
    if (bool loops = source.loop && !tune; std::exchange(deviceLoops, loops) != loops)
      alSourcei(device, AL_LOOPING, loops);
    alSourcef(device, AL_GAIN, source._volume * GroupGain(source.group));
    // The device takes no pitch of 0. The engine's clock uses the real one, so at 0 the position
    // stands still.
    alSourcef(device, AL_PITCH, std::max(0.01f, source._pitch));
  }
};

void SoundGroup::SetVolume(std::string_view group, float decibels) {
  State().groups.insert_or_assign(std::string(group), std::clamp(decibels, Silence, 0.0f));
}

float SoundGroup::Volume(std::string_view group) {
  auto found = State().groups.find(group);
  // A group nobody has set plays at 0 dB, which is full volume.
  return found == State().groups.end() ? 0 : found->second;
}

void SoundSource::Play() {
  // Only a paused source with the same clip goes on. One that is still playing, or has another
  // clip by now, starts from the beginning with a new voice.
  if (_voice && !_voice->playing && _voice->clip == clip && _voice->position > 0) {
    _voice->playing = true;  // goes on after a pause
    _voice->Begin(*this);
  } else {
    _voice = std::make_shared<Voice>();
    if (!clip) return;
    _voice->clip = clip;
    _voice->playing = true;
    _voice->Begin(*this);
  }
  auto& playing = State().playing;
  // Listed twice, a source would move on twice in each frame.
  if (std::find(playing.begin(), playing.end(), Ref<SoundSource>(*this)) == playing.end()) playing.emplace_back(*this);
}

void SoundSource::Pause() {
  if (!_voice || !_voice->playing) return;
  // The position stays, but the device's voice is given back for others; Play takes a new one
  // there.
  _voice->playing = false;
  _voice->Silence();
}

void SoundSource::Stop() {
  _voice.reset();
}
bool SoundSource::IsPlaying() const {
  return _voice && _voice->playing;
}
double SoundSource::Position() const {
  return _voice ? _voice->position : 0;
}
void SoundSource::SetVolume(float volume) {
  _volume = std::clamp(volume, 0.0f, 1.0f);
}
void SoundSource::SetPitch(float pitch) {
  _pitch = std::max(0.0f, pitch);
}

void SoundSource::OnEnabled() {
  if (playWhenShown) Play();
}
void SoundSource::OnDisabled() {
  Stop();
}
void SoundSource::OnDestroyed() {
  Stop();
}

void Sound::Step() {
  auto& state = State();
  if (state.paused) return;
  // Comes first, since the check below reads the voice of every source in the list.
  std::erase_if(state.playing, [](auto& source) { return !source || !source->IsPlaying(); });
  DropOldestSound([&](const SoundClip* clip) {
    return std::ranges::any_of(state.playing, [&](auto& source) { return source->_voice->clip.get() == clip; });
  });
  // A copy, because a handler of OnFinished may call Play, which adds to the list.
  auto playing = state.playing;
  for (auto& source : playing) {
    if (!source || !source->IsPlaying()) continue;
    auto voice = source->_voice;
    // Unscaled, so slow motion or a stopped game clock leaves sounds as they are.
    voice->position += Clock::UnscaledDelta() * source->_pitch;
    double length = voice->clip->Seconds();
    if (voice->position < length) {
      if (voice->awaitsClip) voice->Begin(*source);
      voice->Follow(*source);
      if (voice->tune) voice->tune->Feed(voice->device, source->loop);
    } else if (source->loop && length > 0) {
      // Keeps what went beyond the end: 5.1 s in a clip of 5 s becomes 0.1 s. The sound itself is
      // repeated by the device or by the tune's reader.
      voice->position = std::fmod(voice->position, length);
    } else {
      // Let go before the event, so that a handler finds the source stopped and may play it again.
      source->_voice.reset();
      source->OnFinished.Raise();
    }
  }
}

void Sound::SetPaused(bool paused) {
  State().paused = paused;
  for (auto& source : State().playing) {
    if (!source || !source->_voice || !source->_voice->device) continue;
    paused ? alSourcePause(source->_voice->device) : alSourcePlay(source->_voice->device);
  }
}

int Sound::CountPlaying() {
  // Counted anew, since stopped sources stay in the list until the next Step.
  return static_cast<int>(std::count_if(State().playing.begin(), State().playing.end(),
                                        [](auto& source) { return source && source->IsPlaying(); }));
}

}  // namespace engine
