/*
 * Answers a request with a file or with given bytes, whole or as one range. ServeFile decodes the
 * path, finds the file below the folder and reads all of it, then leaves the headers, the tag and
 * the cutting to ServeBytes. Nothing is kept between calls: a client continues a download by
 * sending back the ETag of an earlier reply.
 */
#include "desk/server/Files.h"

#include <charconv>
#include <filesystem>
#include <fstream>

namespace desk {
namespace {

namespace files = std::filesystem;

// "%20" and the like, as they travel in an address.
std::string Decoded(const std::string& path) {
  std::string text;
  for (size_t i = 0; i < path.size(); ++i) {
    unsigned char code = 0;
    // Two characters must follow the percent sign and both must be hex digits, else it stays as it
    // is: "%20" becomes a space, "%2" and "%2g" are kept.
    if (path[i] == '%' && i + 2 < path.size() &&
        std::from_chars(&path[i + 1], &path[i] + 3, code, 16).ptr == &path[i] + 3) {
      text += static_cast<char>(code);
      i += 2;
    } else {
      text += path[i];
    }
  }
  return text;
}

struct Range {
  size_t first = 0, last = 0;
};

// Of all the forms, only "bytes=3-" and "bytes=3-9" are in use here.
std::optional<Range> ReadRange(const std::string& text, size_t size) {
  constexpr std::string_view Unit = "bytes=";
  if (!text.starts_with(Unit)) return {};
  const char* end = text.data() + text.size();
  // With no bytes at all the end wraps round to the largest size_t, but then even a first of 0 is
  // not below the size, and ServeBytes answers 416.
  Range range{0, size - 1};
  auto first = std::from_chars(text.data() + Unit.size(), end, range.first);
  if (first.ec != std::errc() || first.ptr == end || *first.ptr != '-') return {};
  if (first.ptr + 1 != end && std::from_chars(first.ptr + 1, end, range.last).ptr != end) return {};
  range.last = std::min(range.last, size - 1);
  return range;
}

}  // namespace

std::optional<Reply> ServeFile(const std::string& folder, const Request& request) {
  if (folder.empty() || request.IsEvent()) return {};
  std::error_code problem;
  files::path root = files::canonical(folder, problem);
  files::path path = files::canonical(root / files::path(Decoded(request.path)).relative_path(), problem);
  if (problem || !files::is_regular_file(path)) return {};
  // Compares whole path components after links and dots are resolved, so "/a/bc" does not count as
  // lying below "/a/b".
  if (std::mismatch(root.begin(), root.end(), path.begin(), path.end()).first != root.end()) return {};

  std::ifstream stream(path, std::ios::binary);
  auto changed = files::last_write_time(path).time_since_epoch().count();
  return ServeBytes({std::istreambuf_iterator<char>(stream), {}}, fmt::format("{:x}", changed), request);
}

Reply ServeBytes(std::string bytes, const std::string& version, const Request& request) {
  Reply reply(std::move(bytes));
  size_t size = reply.body.size();
  std::string tag = fmt::format("\"{:x}-{}\"", size, version);
  reply.headers = {{"Content-Type", "application/octet-stream"}, {"Accept-Ranges", "bytes"}, {"ETag", tag}};

  std::string wanted = request.headers.First("Range"), of = request.headers.First("If-Range");
  auto range = ReadRange(wanted, size);
  // A part of other bytes must not be continued, so a differing tag brings the whole body with the
  // usual status.
  if (!range || (!of.empty() && of != tag)) return reply;
  if (range->first > range->last || range->first >= size) {
    reply.status = 416;
    reply.body.clear();
    reply.headers.emplace_back("Content-Range", fmt::format("bytes */{}", size));
  } else {
    reply.status = 206;
    reply.body = reply.body.substr(range->first, range->last - range->first + 1);
    reply.headers.emplace_back("Content-Range", fmt::format("bytes {}-{}/{}", range->first, range->last, size));
  }
  return reply;
}

}  // namespace desk
