// Loaded by Film::Open. It knows nothing else of the engine.
#include "engine/platform/Film.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace engine {
namespace {

// Decodes a film held in memory into RGBA pictures on demand and its sound into one run of
// samples. ReadFilm opens up to two Tracks over the same shared bytes, each with its own place and
// decoder, so that reading one doesn't move the other. The sound is decoded whole at once and its
// track dropped; the picture track stays in the film and keeps one picture read ahead. PictureAt
// moves that track to a time and converts the picture only if it changed. This constant bounds the
// width of what comes out.
constexpr int WidestPicture = 1280;

// Frees a thing of the libraries, which want its address.
template <auto free>
struct Freer {
  // The libraries clear the pointer they are given; here that is the local copy, which is enough
  // because the unique_ptr is letting go of it anyway.
  void operator()(auto* thing) const { free(&thing); }
};
using Frame = std::unique_ptr<AVFrame, Freer<av_frame_free>>;

// The pictures or the sound of a film that lies in memory, piece by piece.
class Track {
 public:
  // Gives none when any step of Begin fails; the half-built track then cleans up through its
  // members.
  static std::unique_ptr<Track> Open(std::shared_ptr<const std::string> bytes, AVMediaType kind) {
    std::unique_ptr<Track> track(new Track(std::move(bytes)));
    return track->Begin(kind) ? std::move(track) : nullptr;
  }
  ~Track() {
    // The file goes first because it reads through _access. The buffer is freed by way of the
    // context, since the library may have swapped the one it was given for another, and freeing
    // the context doesn't free it.
    _file.reset();
    if (_access) av_freep(&_access->buffer);
  }

  // The library counts in millionths: 90,500,000 is 90.5 seconds. An unknown length is a negative
  // number and becomes 0.
  double Seconds() const { return static_cast<double>(std::max<std::int64_t>(_file->duration, 0)) / AV_TIME_BASE; }

  // From its beginning, when that time lies behind. False: what was shown last still holds.
  bool MoveTo(double seconds) {
    // Decoding only goes forward, so an earlier time means starting over. With pictures at 0, 0.04
    // and 0.08, a move to 0.05 shows 0.04 and keeps 0.08 as next; 0.06 then changes nothing, and
    // 0.01 rewinds and shows 0.
    if (seconds < _shownAt) Rewind();
    bool hasMoved = false;
    // The first picture is taken whatever its time, so there is something to show from the start.
    // After the last one _hasNext is false and that picture holds.
    while (_hasNext && (_shownAt < 0 || TimeOf(*_next) <= seconds)) {
      std::swap(_shown, _next);
      // Kept at 0 or above, since below 0 means that nothing is shown yet.
      _shownAt = std::max(TimeOf(*_shown), 0.0);
      _hasNext = Read(*_next);
      hasMoved = true;
    }
    return hasMoved;
  }
  const AVFrame& Shown() const { return *_shown; }

  bool Read(AVFrame& piece) {
    for (;;) {
      // Asks the decoder before feeding it, as one packet may yield several pieces or none. EAGAIN
      // means it wants more; any other failure, the end included, stops with false.
      int result = avcodec_receive_frame(_decoder.get(), &piece);
      if (result != AVERROR(EAGAIN)) return result == 0;
      bool isOver = av_read_frame(_file.get(), _packet.get()) < 0;
      // Packets of other streams are passed over. At the file's end the empty packet makes the
      // decoder give out the pieces it still holds, and then report its end, which ends the loop.
      if (isOver || _packet->stream_index == _stream)
        avcodec_send_packet(_decoder.get(), isOver ? nullptr : _packet.get());
      av_packet_unref(_packet.get());
    }
  }

 private:
  explicit Track(std::shared_ptr<const std::string> bytes) : _bytes(std::move(bytes)) {}

  bool Begin(AVMediaType kind) {
    constexpr int Buffer = 1 << 15;
    // The library keeps this address for its calls to Give and Seek, so a Track must not move in
    // memory; Open keeps it behind a pointer.
    _access.reset(avio_alloc_context(static_cast<unsigned char*>(av_malloc(Buffer)), Buffer, 0, this, &Track::Give,
                                     nullptr, &Track::Seek));
    AVFormatContext* file = avformat_alloc_context();
    file->pb = _access.get();
    // Both lists are copied because the format context frees its own options.
    file->format_whitelist = av_strdup("mov,matroska,avi,ogg");  // others are lists of addresses, which it would call
    file->protocol_whitelist = av_strdup("none");
    if (avformat_open_input(&file, nullptr, nullptr, nullptr) < 0) return false;  // which also frees it
    // Handed over only now: after a failed opening the context is already gone, and owning it
    // earlier would free it twice.
    _file.reset(file);
    if (avformat_find_stream_info(file, nullptr) < 0) return false;
    const AVCodec* codec = nullptr;
    _stream = av_find_best_stream(file, kind, -1, -1, &codec, 0);
    if (_stream < 0) return false;
    _decoder.reset(avcodec_alloc_context3(codec));
    if (avcodec_parameters_to_context(_decoder.get(), file->streams[_stream]->codecpar) < 0 ||
        avcodec_open2(_decoder.get(), codec, nullptr) < 0)
      return false;
    // Only pictures are read ahead. For sound this would swallow the first piece before SoundOf
    // could take it. A film without a single readable picture fails here.
    if (kind == AVMEDIA_TYPE_VIDEO) _hasNext = Read(*_next);
    return kind != AVMEDIA_TYPE_VIDEO || _hasNext;
  }

  void Rewind() {
    av_seek_frame(_file.get(), _stream, 0, AVSEEK_FLAG_BACKWARD);
    // Drops what the decoder still holds from the old place, and lets it take packets again after
    // it has been told of the end.
    avcodec_flush_buffers(_decoder.get());
    _shownAt = -1;
    _hasNext = Read(*_next);
  }

  double TimeOf(const AVFrame& piece) const {
    const AVStream& stream = *_file->streams[_stream];
    // Counts from the stream's own start. With a time base of 1/90,000, a start of 9,000 and a
    // stamp of 99,000, the time is 1 second.
    std::int64_t first = stream.start_time == AV_NOPTS_VALUE ? 0 : stream.start_time;
    return static_cast<double>(piece.best_effort_timestamp - first) * av_q2d(stream.time_base);
  }

  static int Give(void* self, std::uint8_t* into, int count) {
    auto& track = *static_cast<Track*>(self);
    // _at never passes the size, so substr can't throw. With 10 bytes and _at at 8, a call for
    // 32,768 gets 2, and the next gets the end-of-file code.
    std::string_view rest = std::string_view(*track._bytes).substr(track._at, static_cast<size_t>(count));
    std::copy(rest.begin(), rest.end(), into);
    track._at += rest.size();
    return rest.empty() ? AVERROR_EOF : static_cast<int>(rest.size());
  }
  static std::int64_t Seek(void* self, std::int64_t offset, int whence) {
    auto& track = *static_cast<Track*>(self);
    auto size = static_cast<std::int64_t>(track._bytes->size());
    // A question about the size, which must leave the place alone.
    if (whence & AVSEEK_SIZE) return size;
    if (whence == SEEK_CUR) offset += static_cast<std::int64_t>(track._at);
    if (whence == SEEK_END) offset += size;
    track._at = static_cast<size_t>(std::clamp<std::int64_t>(offset, 0, size));
    return static_cast<std::int64_t>(track._at);
  }

  // Members are destroyed from the last to the first, so the bytes outlive all that reads them.
  std::shared_ptr<const std::string> _bytes;
  size_t _at = 0;
  std::unique_ptr<AVIOContext, Freer<avio_context_free>> _access;
  std::unique_ptr<AVFormatContext, Freer<avformat_close_input>> _file;
  std::unique_ptr<AVCodecContext, Freer<avcodec_free_context>> _decoder;
  std::unique_ptr<AVPacket, Freer<av_packet_free>> _packet{av_packet_alloc()};
  int _stream = -1;
  Frame _shown{av_frame_alloc()}, _next{av_frame_alloc()};
  double _shownAt = -1;
  bool _hasNext = false;
};

// Whole, since it is small beside the pictures, and for one ear, as a phone plays it. Silence packs so well that a
// small file could hold days of it.
std::vector<float> SoundOf(Track& track, int samplesPerSecond) {
  // At 44,100 a second this is 26,460,000 samples. The limit is tested before each piece, so the
  // last may run a little over it.
  constexpr size_t MostSeconds = 600;
  Frame piece(av_frame_alloc());
  std::unique_ptr<SwrContext, Freer<swr_free>> converter;
  std::vector<float> samples;
  while (samples.size() < MostSeconds * static_cast<size_t>(samplesPerSecond) && track.Read(*piece)) {
    // Made from the first decoded piece, whose format, rate and channels are known for certain. If
    // it can't be set up, the film is silent.
    if (!converter) {
      AVChannelLayout mono;
      av_channel_layout_default(&mono, 1);
      SwrContext* made = nullptr;
      swr_alloc_set_opts2(&made, &mono, AV_SAMPLE_FMT_FLT, samplesPerSecond, &piece->ch_layout,
                          static_cast<AVSampleFormat>(piece->format), piece->sample_rate, 0, nullptr);
      converter.reset(made);
      if (!converter || swr_init(converter.get()) < 0) return {};
    }
    size_t before = samples.size();
    // An upper bound: the vector grows by it, then shrinks to what was really written. A failed
    // conversion counts as 0 and adds nothing.
    int most = swr_get_out_samples(converter.get(), piece->nb_samples);
    samples.resize(before + static_cast<size_t>(std::max(most, 0)));
    auto* into = reinterpret_cast<std::uint8_t*>(samples.data() + before);
    int count = swr_convert(converter.get(), &into, most, const_cast<const std::uint8_t**>(piece->extended_data),
                            piece->nb_samples);
    samples.resize(before + static_cast<size_t>(std::max(count, 0)));
  }
  return samples;
}

// No larger than a screen shows it.
Pixels PixelsOf(const AVFrame& frame) {
  // A frame of 1920 by 1080 becomes 1280 by 720, and a narrower one keeps its size. Very flat
  // pictures still get one row.
  int width = std::min(frame.width, WidestPicture);
  Pixels pixels{width, std::max(1, frame.height * width / std::max(frame.width, 1)), {}};
  pixels.rgba.resize(static_cast<size_t>(pixels.width) * pixels.height * 4);
  std::unique_ptr<SwsContext, decltype(&sws_freeContext)> scaler(
      sws_getContext(frame.width, frame.height, static_cast<AVPixelFormat>(frame.format), pixels.width, pixels.height,
                     AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr),
      &sws_freeContext);
  std::uint8_t* rows[] = {pixels.rgba.data()};
  int stride[] = {pixels.width * 4};
  // Without a scaler the pixels stay as resize left them.
  if (scaler) sws_scale(scaler.get(), frame.data, frame.linesize, 0, frame.height, rows, stride);
  return pixels;
}

class FilmInMemory : public Film {
 public:
  static Film* Read(std::string bytes, std::vector<float>& sound) {
    // Holds for the library in the whole process, not just this film.
    av_log_set_level(AV_LOG_QUIET);
    auto shared = std::make_shared<const std::string>(std::move(bytes));
    auto pictures = Track::Open(shared, AVMEDIA_TYPE_VIDEO);
    // Pictures are a must, sound is not: without a sound track the samples stay empty and
    // Film::Open sets no clip.
    if (!pictures) return nullptr;
    if (auto track = Track::Open(shared, AVMEDIA_TYPE_AUDIO)) sound = SoundOf(*track, SoundRate);
    return new FilmInMemory(std::move(pictures));
  }
  double Seconds() const override { return _pictures->Seconds(); }
  std::optional<Pixels> PictureAt(double seconds) override {
    // Skips the costly conversion while the same picture still holds.
    if (!_pictures->MoveTo(seconds)) return std::nullopt;
    return PixelsOf(_pictures->Shown());
  }

 private:
  explicit FilmInMemory(std::unique_ptr<Track> pictures) : _pictures(std::move(pictures)) {}
  std::unique_ptr<Track> _pictures;
};

}  // namespace
}  // namespace engine

// The C linkage keeps the plain name that Film::Open looks up. The lookup checks no types, so the
// parameters must match the Reader type there. The caller owns the film, and gets null when there
// are no readable pictures.
extern "C" engine::Film* ReadFilm(std::string bytes, std::vector<float>& sound) {
  return engine::FilmInMemory::Read(std::move(bytes), sound);
}
