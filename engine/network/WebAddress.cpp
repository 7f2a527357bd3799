/*
 * Judges and escapes web addresses with libcurl's URL parser instead of searching the text. An
 * address that can't be parsed yields empty parts, and these pass neither the loopback nor the
 * secure check.
 */
#include "engine/network/WebAddress.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <memory>

#include "base/Strings.h"

namespace GantryEngine {

namespace {

/// Empty when the address has no such part, or is no address.
std::string GetUrlPart(const std::string& url, CURLUPart part) {
  const std::unique_ptr<CURLU, void (*)(CURLU*)> parsed(curl_url(), curl_url_cleanup);
  char* found = nullptr;
  if (curl_url_set(parsed.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK ||
      curl_url_get(parsed.get(), part, &found, 0) != CURLUE_OK)
    return "";
  std::string text = found;
  // libcurl allocated the part, so it is copied first and then released with libcurl's own
  // function.
  curl_free(found);
  return text;
}

}  // namespace

bool IsLoopbackAddress(const std::string& url) {
  const std::string host = GetUrlPart(url, CURLUPART_HOST);
  in_addr number{};
  if (inet_pton(AF_INET, host.c_str(), &number) == 1) return ntohl(number.s_addr) >> 24 == 127;
  return Solvane::EqualsIgnoreCase(host, "localhost") || host == "[::1]";
}

bool IsSecureAddress(const std::string& url) {
  if (!GetUrlPart(url, CURLUPART_USER).empty() || !GetUrlPart(url, CURLUPART_PASSWORD).empty()) return false;
  const std::string scheme = GetUrlPart(url, CURLUPART_SCHEME);
  return scheme == "https" || (scheme == "http" && IsLoopbackAddress(url));
}

std::string EscapePathSegment(const std::string& text) {
  // curl keeps every dot, but these two lead to other folders.
  if (text == ".") return "%2E";
  if (text == "..") return "%2E%2E";
  // A slash is escaped too: "a/b" becomes "a%2Fb" and stays one segment.
  const std::unique_ptr<char, void (*)(void*)> escaped(
      curl_easy_escape(nullptr, text.c_str(), int(text.size())), curl_free);
  return escaped.get();
}

}  // namespace GantryEngine
