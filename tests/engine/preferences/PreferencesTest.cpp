#include <atomic>
#include <csignal>
#include <cstddef>
#include <fstream>
#include <linux/filter.h>
#include <linux/seccomp.h>
#include <sys/inotify.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <thread>

#include "engine/preferences/Preferences.h"
#include "engine/preferences/SecretBox.h"
#include "engine/scene/Host.h"

using namespace GantryEngine;
using namespace std::string_literals;

namespace {

class PreferencesTest : public testing::Test {
protected:
  PreferencesTest() { std::filesystem::remove_all(folder); }
  ~PreferencesTest() override { std::filesystem::remove_all(folder); }

  Host host;
  std::vector<std::string> errors;
  Subscription listening = GetLog().onMessage.Subscribe([this](LogLevel level, const std::string& message) {
    if (level == LogLevel::Error) errors.push_back(message);
  });
  /// The sizes of the files beside the stored one.
  std::vector<std::uintmax_t> GetLeftovers() const {
    std::vector<std::uintmax_t> sizes;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
      if (entry.path().filename() != "preferences.json") sizes.push_back(entry.file_size());
    return sizes;
  }

  const std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / ("preferences-" + std::to_string(getpid()));
};

/// What the process writes to a file ends there, as on a full disk.
void LimitFiles(rlim_t bytes) {
  rlimit limit{};
  getrlimit(RLIMIT_FSIZE, &limit);
  limit.rlim_cur = bytes;
  setrlimit(RLIMIT_FSIZE, &limit);
}

/// Refuses this thread hard links, as some file systems do.
void ForbidHardLinks() {
#ifdef SYS_link
  constexpr unsigned OLD_LINK = SYS_link;
#else
  constexpr unsigned OLD_LINK = SYS_linkat;
#endif
  sock_filter rules[] = {BPF_STMT(BPF_LD | BPF_W | BPF_ABS, offsetof(seccomp_data, nr)),
                         BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, OLD_LINK, 1, 0),
                         BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, SYS_linkat, 0, 1),
                         BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ERRNO | EPERM),
                         BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ALLOW)};
  const sock_fprog filter{std::size(rules), rules};
  ASSERT_EQ(prctl(PR_SET_NO_NEW_PRIVS, 1, 0, 0, 0), 0);
  ASSERT_EQ(prctl(PR_SET_SECCOMP, SECCOMP_MODE_FILTER, &filter), 0);
}

TEST_F(PreferencesTest, KeepTextsAndNumbers) {
  Preferences first(folder);
  first.SetText("name", "Zoë \"Z\"\n");
  first.SetText("cut", "Zo\xc3");
  first.SetInt("runs", -3);
  first.SetInt("gone", 1);
  first.Delete("gone");
  first.Save();
  first.SetInt("unsaved", 1);

  const Preferences second(folder);
  EXPECT_EQ(second.GetText("name"), "Zoë \"Z\"\n");
  EXPECT_TRUE(second.Has("cut"));
  EXPECT_EQ(second.GetInt("runs"), -3);
  EXPECT_EQ(second.GetInt("name", 7), 7);
  EXPECT_EQ(second.GetText("runs", "none"), "none");
  EXPECT_FALSE(second.Has("gone") || second.Has("unsaved"));
  EXPECT_TRUE(errors.empty());
}

TEST_F(PreferencesTest, SurviveACrashAndAFullDiskInMidWrite) {
  Preferences preferences(folder);
  preferences.SetText("name", "old");
  preferences.Save();
  preferences.SetText("catalog", std::string(100'000, 'x'));

  EXPECT_EXIT((LimitFiles(50'000), preferences.Save()), testing::KilledBySignal(SIGXFSZ), "");
  const std::vector<std::uintmax_t> ofTheCrash{50'000};
  EXPECT_EQ(GetLeftovers(), ofTheCrash);
  EXPECT_EQ(Preferences(folder).GetText("name"), "old");

  const auto former = std::signal(SIGXFSZ, SIG_IGN);
  LimitFiles(50'000);
  preferences.Save();
  LimitFiles(RLIM_INFINITY);
  std::signal(SIGXFSZ, former);
  EXPECT_EQ(errors.size(), 1);
  EXPECT_EQ(GetLeftovers(), ofTheCrash);
  EXPECT_EQ(Preferences(folder).GetText("name"), "old");

  preferences.Save();
  EXPECT_EQ(Preferences(folder).GetText("catalog").size(), 100'000);
}

TEST_F(PreferencesTest, StayWholeWhenTwoClientsSaveAtOnce) {
  std::atomic<int> saving = 2;
  const auto saveOften = [&](int length) {
    Preferences preferences(folder);
    for (int run = 0; run < 30; ++run) {
      preferences.SetText("account", std::string(length + run, 'x'));
      preferences.Save();
    }
    --saving;
  };
  std::thread first(saveOften, 10), second(saveOften, 100'000);
  while (saving > 0) Preferences(folder).Has("account");
  first.join();
  second.join();
  EXPECT_TRUE(errors.empty()) << errors.front();
  EXPECT_TRUE(Preferences(folder).Has("account"));
  EXPECT_TRUE(GetLeftovers().empty());
}

TEST_F(PreferencesTest, SetADamagedFileAside) {
  for (const char* damaged : {"{\"secret\": \"hunter2", "[1]", "{\"a\": null}", ""}) {
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "preferences.json") << damaged;
    errors.clear();
    Preferences preferences(folder);
    EXPECT_EQ(preferences.GetText("secret", "none"), "none");
    ASSERT_EQ(errors.size(), 1);
    EXPECT_EQ(errors[0].find("hunter2"), std::string::npos);
    preferences.Save();
    std::ifstream aside(folder / "preferences.json.damaged");
    EXPECT_EQ(std::string(std::istreambuf_iterator(aside), {}), damaged);
  }
}

TEST_F(PreferencesTest, LeaveTheFileAloneWhenUnchangedOrUnreadable) {
  Preferences first(folder);
  first.SetText("account", "mine");
  first.Save();
  const auto file = folder / "preferences.json";
  const auto longAgo = last_write_time(file) - std::chrono::hours(1);
  last_write_time(file, longAgo);
  first.SetText("account", "mine");
  first.Save();
  EXPECT_EQ(last_write_time(file), longAgo);

  // For a moment, the file's name leads in a circle. Permissions would not stop a test that runs as root.
  rename(file, folder / "aside");
  create_symlink(file, file);
  Preferences second(folder);
  rename(folder / "aside", file);
  second.SetText("account", "new");
  second.Save();
  EXPECT_EQ(errors.size(), 2);
  EXPECT_EQ(Preferences(folder).GetText("account"), "mine");
}

TEST_F(PreferencesTest, SecretsNeedNoHardLinks) {
  const auto seal = [this] {
    std::optional<std::string> sealed;
    std::thread([&] {
      ForbidHardLinks();
      sealed = SecretBox(folder).Seal("hunter2");
    }).join();
    return sealed;
  };
  create_directories(folder);
  const auto key = folder / "secret.key";
  const int writes = inotify_init1(IN_NONBLOCK);
  inotify_add_watch(writes, folder.c_str(), IN_MODIFY);
  const auto sealed = seal();
  std::string writtenFiles(4096, '\0');
  EXPECT_GT(read(writes, writtenFiles.data(), writtenFiles.size()), 0);
  close(writes);
  EXPECT_EQ(writtenFiles.find("secret.key\0"s), std::string::npos) << "A power cut would leave half a key";

  EXPECT_EQ(SecretBox(folder).Open(sealed.value_or("")), "hunter2");
  EXPECT_EQ(std::filesystem::status(key).permissions(),
            std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);

  std::filesystem::resize_file(key, 5);
  EXPECT_FALSE(seal());
  EXPECT_EQ(std::filesystem::file_size(key), 5) << "A damaged key is kept";
}

}  // namespace
