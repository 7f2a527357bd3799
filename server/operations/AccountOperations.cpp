/*
 * Describes the requests and replies for the player's name, the tutorials and the Google Play
 * Games sign-in, and carries out the name change on the player. Each Describe registers a record's
 * name and the fields that go into its JSON; the quoted field names are the JSON keys, so changing
 * one changes what is exchanged with the server. Records that carry no data register their name
 * alone.
 */
#include "server/operations/AccountOperations.h"

#include "model/player/PlayerData.h"
#include "server/operations/RecordHelpers.h"

namespace GamePlayer {

using namespace GameServer;
using GantryEngine::Class;

// The name.

void ChangePlayerNameActionResponse::Describe(Class<ChangePlayerNameActionResponse>& c) {
  c.Name("GamePlayer.Actions.ChangePlayerNameActionResponse");
}

void ChangePlayerNameActionParameter::Describe(Class<ChangePlayerNameActionParameter>& c) {
  c.Name("GamePlayer.Actions.ChangePlayerNameActionParameter").JsonFields();
  // Only the name is sent; the player that the request also holds is for applying the change here
  // and for the log text.
  c.Field<&ChangePlayerNameActionParameter::name>("name");
}

// Sets the name and counts the change. Apply sets the name again but leaves the count alone, so
// running both counts one change and not two.
void ChangePlayerNameActionParameter::ApplyOptimistically() const {
  player->SetName(name);
  PlayerStatsData& stats = player->GetPlayerStats();
  // The sum is done in 64 bits and then clamped, so a count already at the largest int stays there
  // instead of overflowing.
  stats.SetNameChanges(ClampToInt(std::int64_t{stats.GetNameChanges()} + 1));
}

// The reply has no fields, so the name comes from the request itself.
void ChangePlayerNameActionParameter::Apply(const Response& /*reply*/) const { player->SetName(name); }

std::string ChangePlayerNameActionParameter::ToString() const {
  return RecordText("Player: {0}, Name: {1}", {player, name});
}

// Tutorials.

void StartTutorialActionResponse::Describe(Class<StartTutorialActionResponse>& c) {
  c.Name("GamePlayer.Actions.StartTutorialActionResponse");
}

void StartTutorialActionParameter::Describe(Class<StartTutorialActionParameter>& c) {
  c.Name("GamePlayer.Actions.StartTutorialActionParameter").JsonFields();
  c.Field<&StartTutorialActionParameter::id>("id");
}

void EndTutorialActionResponse::Describe(Class<EndTutorialActionResponse>& c) {
  c.Name("GamePlayer.Actions.EndTutorialActionResponse");
}

// Unlike the start request, this one describes no id.
void EndTutorialActionParameter::Describe(Class<EndTutorialActionParameter>& c) {
  c.Name("GamePlayer.Actions.EndTutorialActionParameter");
}

// The sign-in.

void QueryGooglePlayGameServicesUserActionResponse::Describe(
    Class<QueryGooglePlayGameServicesUserActionResponse>& c) {
  c.Name("GamePlayer.Actions.QueryGooglePlayGameServicesUserActionResponse").JsonFields();
  c.Field<&QueryGooglePlayGameServicesUserActionResponse::found>("found");
  c.Field<&QueryGooglePlayGameServicesUserActionResponse::userId>("userId");
  c.Field<&QueryGooglePlayGameServicesUserActionResponse::player>("player");
}

std::string QueryGooglePlayGameServicesUserActionResponse::ToString() const {
  return RecordText("Found: {0}, UserId: {1}, Player: {2}", {found, userId, player});
}

bool QueryGooglePlayGameServicesUserActionResponse::operator==(
    const QueryGooglePlayGameServicesUserActionResponse& other) const {
  // The player goes through ValuesEqual, so two replies with separate but equal player records
  // count as equal.
  return found == other.found && userId == other.userId &&
         Game::CollectionUtils::ValuesEqual(player, other.player);
}

void QueryGooglePlayGameServicesUserActionParameter::Describe(
    Class<QueryGooglePlayGameServicesUserActionParameter>& c) {
  c.Name("GamePlayer.Actions.QueryGooglePlayGameServicesUserActionParameter").JsonFields();
  // The token is marked Secret, as are the token and password of the link records below. A new
  // field that holds a credential needs the same mark, or it is described like an ordinary one
  // such as userId.
  c.Field<&QueryGooglePlayGameServicesUserActionParameter::token>("token").Secret();
}

void LinkGooglePlayGameServicesActionResponse::Describe(Class<LinkGooglePlayGameServicesActionResponse>& c) {
  c.Name("GamePlayer.Actions.LinkGooglePlayGameServicesActionResponse").JsonFields();
  c.Field<&LinkGooglePlayGameServicesActionResponse::userId>("userId");
  c.Field<&LinkGooglePlayGameServicesActionResponse::password>("password").Secret();
}

void LinkGooglePlayGameServicesActionParameter::Describe(
    Class<LinkGooglePlayGameServicesActionParameter>& c) {
  c.Name("GamePlayer.Actions.LinkGooglePlayGameServicesActionParameter").JsonFields();
  c.Field<&LinkGooglePlayGameServicesActionParameter::token>("token").Secret();
}

}  // namespace GamePlayer
