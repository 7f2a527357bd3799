#pragma once

#include "base/Enumeration.h"

namespace Solvane {

/// A language. Its name is the code used for text files and preferences; its number is its bit in language
/// masks.
enum class Language { en, es, pt, fr, it, de, ca, cn, zh_rHK, da, el, fi, ja, ko, nb, nl, ru, sv, tr };
constexpr auto EnumTable(Language) {
  return EnumMembers<Language>({{"en", Language::en},
                                {"es", Language::es},
                                {"pt", Language::pt},
                                {"fr", Language::fr},
                                {"it", Language::it},
                                {"de", Language::de},
                                {"ca", Language::ca},
                                {"cn", Language::cn},
                                {"zh_rHK", Language::zh_rHK},
                                {"da", Language::da},
                                {"el", Language::el},
                                {"fi", Language::fi},
                                {"ja", Language::ja},
                                {"ko", Language::ko},
                                {"nb", Language::nb},
                                {"nl", Language::nl},
                                {"ru", Language::ru},
                                {"sv", Language::sv},
                                {"tr", Language::tr}});
}

}  // namespace Solvane
