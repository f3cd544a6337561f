// The endpoints of the game server, as paths below its versioned address.
// A new feature writes its own where it asks.
#pragma once

namespace http {

// Only compile-time constants, so nobody needs an object of it, and the header may be included
// anywhere: static constexpr members are inline and want no definition elsewhere. A path starts
// without a slash, so the address before it has to bring one. These are plain pointers: ==
// compares addresses and not text, and two of them can't be added, so compare and join through
// std::string or std::string_view. The version stands before the path here, while the socket puts
// it behind the name of the event.
struct httpAPICommand {
  // Groups come first. Each ends in a slash, so that the name of an action can follow at once:
  // "player/" and "get_user_club" give "player/get_user_club", which is the value of
  // GET_USER_CLUB. The whole paths further down are spelled out and not built from these, so a
  // group that changes here leaves them as they were, and both have to be changed together.
  static constexpr const char* NEW_INBOX_COUPON_PREFIX = "coupon/";
  static constexpr const char* NEW_INBOX_SOCIAL_PREFIX = "social/";
  static constexpr const char* PETS = "pets/";
  static constexpr const char* QUEST_CHALLENGES = "quest_challenges/";
  static constexpr const char* SCRATCH_CARD = "scratchcard/";
  static constexpr const char* SLOT = "slot/";
  static constexpr const char* ALBUM = "album/";
  static constexpr const char* VORA_STORE = "vorastore/";
  // Same text as NEW_INBOX_COUPON_PREFIX, just as SOCIAL has that of NEW_INBOX_SOCIAL_PREFIX. A
  // change to one does not reach the other.
  static constexpr const char* COUPON = "coupon/";
  static constexpr const char* PLAYER = "player/";
  static constexpr const char* SOCIAL = "social/";
  static constexpr const char* TOURNAMENTS = "tournaments/";
  static constexpr const char* CELEB_LEAGUE = "celebleague/";
  static constexpr const char* SEASON = "season/";
  // The path shortens the word to "infi_", so a search for the constant's spelling does not find
  // it in logged traffic.
  static constexpr const char* INFINITE_CHALLENGES = "infi_challenges/";
  static constexpr const char* FTUE_CHALLENGES = "ftue_challenges/";
  static constexpr const char* PET_CHALLENGES = "pet_challenges/";
  // This text also stands inside "quest_challenges/", "infi_challenges/", "ftue_challenges/" and
  // "pet_challenges/". To tell whether a path belongs to this group, look at its beginning; a
  // search anywhere in the path would take those for it, too.
  static constexpr const char* CHALLENGES = "challenges/";
  static constexpr const char* LOUNGE = "lounge/";
  static constexpr const char* POPUP = "popup/";
  static constexpr const char* PAYMENT = "payment/";
  static constexpr const char* NOTIFICATION = "notification/";
  // Same text as POPUP. In a table keyed by the text the two would share one entry.
  static constexpr const char* ENDLESS_SALE = "popup/";

  // From here on the paths are whole, in blocks by their first part. They carry no slash at the
  // end, since the action is already named.
  static constexpr const char* GET_USER_CLUB = "player/get_user_club";
  static constexpr const char* APP_RATE_LOG = "player/app_rate_log";
  static constexpr const char* PRIVACY_AUTHORIZATION = "player/privacy_authorization";
  static constexpr const char* CHANGE_AVATAR = "player/change_avatar";
  static constexpr const char* CHANGE_PLAYER_STATUS = "player/change_player_status";
  static constexpr const char* GET_AVATARS = "player/get_avatars";
  static constexpr const char* TUTORIAL_COMPLETE = "player/tutorial_complete";
  static constexpr const char* UPDATE_NOTIFICATION_SETTING = "player/update_notification_setting";
  static constexpr const char* GET_VIP_RANKS = "player/get_vip_ranks";
  // Named more loosely than its path, which speaks of the daily reward of the platinum club. What
  // the server gets is the text, so the constant may be renamed freely, but the text may not.
  static constexpr const char* CLAIM_PLATINUM_REWARD = "player/collect_platinum_club_daily_reward";
  static constexpr const char* COLLECT_RETENTIONDAILY_BONUS = "player/collect_daily_retention";
  static constexpr const char* POST_CLIENT_EVENTS = "player/client_events";

  // REQUEST_FRIENDS below has the same path. From the path alone, a log can't tell which of the
  // two constants was used.
  static constexpr const char* FIX_AND_GET_GIFTS_DATA = "coupon/fix_and_get_gifts_data";
  static constexpr const char* COLLECT_GIFT = "coupon/collect_gift";
  static constexpr const char* SEND_GIFT = "coupon/send_gift";
  static constexpr const char* GET_FRIENDS_INVITE_REWARDS = "coupon/get_friends_invite_rewards";
  static constexpr const char* COLLECT_FRIENDS_INVITE_REWARDS = "coupon/collect_friends_invite_rewards";
  // Of the NEW_INBOX_ constants, those for collecting, sending and creating repeat the paths of
  // COLLECT_GIFT, SEND_GIFT and CREATE_COUPON. If the server moves such an endpoint, both
  // constants have to follow. Only "coupon/get_inbox" has no twin in this list.
  static constexpr const char* NEW_INBOX_GET_INBOX = "coupon/get_inbox";
  static constexpr const char* NEW_INBOX_COLLECT_GIFT = "coupon/collect_gift";
  static constexpr const char* NEW_INBOX_SEND_GIFT = "coupon/send_gift";
  static constexpr const char* NEW_INBOX_CREATE_COUPON = "coupon/create_friend_invite_coupon";
  static constexpr const char* REQUEST_FRIENDS = "coupon/fix_and_get_gifts_data";
  static constexpr const char* CREATE_COUPON = "coupon/create_friend_invite_coupon";

  static constexpr const char* REPLAY_ZENDESK_TICKET = "social/replay_zendesk_ticket";
  static constexpr const char* SEND_TICKET_TO_SUPPORT = "social/send_ticket_to_support";
  static constexpr const char* GET_ZENDESK_TICKET_COMMENTS = "social/get_zendesk_ticket_comments";
  static constexpr const char* COLLECT_ZENDESK_TICKET_COMMENT_REWARDS = "social/collect_zendesk_ticket_comment_rewards";
  static constexpr const char* DELETE_FRIEND = "social/delete_friend";
  static constexpr const char* SET_MESSAGE_DISPLAYED = "social/set_message_displayed";
  static constexpr const char* READ_MESSAGE = "social/read_message";
  // The spelling is part of the path: another letter here asks for another endpoint. The socket
  // commands have a member of the same name, which socketProvidor.cpp uses; the two types keep
  // them apart, so take care which one is passed on.
  static constexpr const char* REPORTE_UNITY_BUG = "social/reporte_unity_bug";
  static constexpr const char* GET_INBOX_MESSAGES = "social/get_inbox_messages";
  // Same path as GET_INBOX_MESSAGES, so old and new name ask the same endpoint.
  static constexpr const char* GET_NEW_INBOX_MESSAGES = "social/get_inbox_messages";
  // GET_MANAGER_ENVELOPES asks the same path, so the path does not tell the two questions apart.
  // The text names neither managers nor envelopes, which matters when searching logs.
  static constexpr const char* GET_MANAGERS_FROM_ECONOMY = "social/economy";
  static constexpr const char* DELETE_MESSAGE = "social/delete_message_by_user";
  static constexpr const char* GET_MANAGER_ENVELOPES = "social/economy";

  static constexpr const char* GET_ALL_PETS = "pets/get_all_pets";
  static constexpr const char* SELECT_PET = "pets/select_pet";
  static constexpr const char* USE_COOKIE = "pets/use_cookie";
  static constexpr const char* USE_JUICE = "pets/use_juice";
  static constexpr const char* COLLECT_TRICK = "pets/collect_trick";
  static constexpr const char* COLLECT_PERK = "pets/collect_perk";
  // This and the next differ only in their verb, collect against use, so they are easily mistaken
  // for each other.
  static constexpr const char* COLLECT_PET_DAILY_REWARD = "pets/collect_pet_daily_reward";
  static constexpr const char* USE_PET_DAILY_REWARD = "pets/use_pet_daily_reward";

  // The constants of this block do not name their group: GET_LOBBY is the lobby of
  // "quest_challenges/", while the one of the scratch cards is GET_SCRATCH_CARD_LOBBY.
  static constexpr const char* GET_LOBBY = "quest_challenges/get_lobby";
  static constexpr const char* COLLECT_STAGE_REWARD = "quest_challenges/collect_stage_reward";
  static constexpr const char* UNLOCK_STAGE = "quest_challenges/unlock_stage";
  static constexpr const char* ADVANCE_ROUND = "quest_challenges/advance_round";
  static constexpr const char* GET_CHALLENGES_BY_GAME_ID = "quest_challenges/get_challenges_by_game";
  // The action is called "purchase" on the wire, though it belongs to the quest challenges and not
  // to "payment/" or "vorastore/".
  static constexpr const char* MARKET_TRADE = "quest_challenges/purchase";

  // The group is written "scratchcard" in one word, the action "scratch_card" in two. Both
  // spellings are needed within one path.
  static constexpr const char* GET_SCRATCH_CARD_LOBBY = "scratchcard/get_scratch_card_lobby";
  static constexpr const char* SCRATCH_CARD_DISPLAYED = "scratchcard/scratch_card_displayed";
  static constexpr const char* COLLECT_SCRATCH_CARD = "scratchcard/collect_scratch_card";
  static constexpr const char* GET_SCRATCH_CARD_DATA = "scratchcard/get_scratch_card_data";

  // "login/" has no constant among the groups above, so its paths exist only as whole ones. The
  // same goes for "piggy/".
  static constexpr const char* LOGIN_BY_FACEBOOK = "login/login_by_facebook";
  static constexpr const char* CHECK_FACEBOOK_ACCOUNT_EXIST = "login/check_facebook_account_exist";
  static constexpr const char* CONNECT_GUEST_TO_FACEBOOK_UNITY = "login/connect_guest_to_facebook_unity";
  // The reverse direction of the one before: here Facebook is connected to the guest, there the
  // guest to Facebook.
  static constexpr const char* CONNECT_FACEBOOK_TO_GUEST = "login/connect_facebook_to_guest";
  static constexpr const char* CONNECT_GUEST_TO_FACEBOOK_WHEN_FACEBOOK_EXIST_UNITY =
      "login/connect_guest_to_facebook_when_facebook_exist_unity";
  static constexpr const char* LOGIN_AS_GUEST = "login/login_as_guest";
  static constexpr const char* LOCAL_LOGIN = "login/local_login";
  static constexpr const char* FINISH_LOGIN = "login/finish_login";
  static constexpr const char* DETACH_USER = "login/detach_user";
  // The one constant in small letters; C++ tells them apart, so SAVE_SESSION would not compile.
  static constexpr const char* save_session = "login/save_session_for_http";
  static constexpr const char* APPLE_LOGIN = "login/login_by_apple";

  static constexpr const char* GET_SLOTS_GAME_DATA = "slot/get_slots_game_data";
  static constexpr const char* SLOTS_SPIN = "slot/slots_spin";
  // Not the same endpoint as SLOTS_SPIN. This text is also the beginning of
  // "slot/spin_bonus_selector_reel", so only a comparison of the whole path singles it out.
  static constexpr const char* SPIN = "slot/spin";
  static constexpr const char* SLOTS_BET_OPTION_CHANGE = "slot/slots_bet_option_change";
  static constexpr const char* SPIN_BONUS_SELECTOR_REEL = "slot/spin_bonus_selector_reel";
  static constexpr const char* SLOTS_BONUS_GAME = "slot/slots_bonus_game";
  static constexpr const char* SLOTS_PROGRESS_BAR_SPIN = "slot/slots_progress_bar_spin";
  static constexpr const char* START_FREE_SPINS_SELECTION = "slot/start_free_spins_selection";
  static constexpr const char* SLOT_GAME_UNLOAD = "slot/slot_game_unload";
  static constexpr const char* REQUEST_FOR_MANAGER_SLOTS = "slot/request_for_manager_slots";

  static constexpr const char* GET_POPUP_BY_PROMO_ID = "popup/get_popup_by_promo_id";
  static constexpr const char* GET_MULTI_POPUP = "popup/get_multi_popup";
  static constexpr const char* COLLECT_WELCOME_BACK_POPUP = "popup/collect_welcome_back_popup";
  static constexpr const char* COLLECT_PROMO_WIN = "popup/collect_promo_win";
  static constexpr const char* GET_ENDLESS_POPUP = "popup/get_endless_popup";
  static constexpr const char* COLLECT_ENDLESS_POPUP_STAGE = "popup/collect_endless_popup_stage";
  // This path and that of COLLECT_PRICE differ only in the last word, "inbox" against "automatic".
  // The constants do not show that they are a pair.
  static constexpr const char* PRESS_X_BUTTON = "popup/collect_reward_popup_inbox";
  static constexpr const char* COLLECT_PRICE = "popup/collect_reward_popup_automatic";
  // GET_POPUP_BY_PROMO_ID and POPUP_GET_PROGRESSIVE_POPUP begin with this whole text, so a test
  // with starts_with would catch them as well.
  static constexpr const char* POPUP_GET_POPUP = "popup/get_popup";
  static constexpr const char* POPUP_GET_PROGRESSIVE_POPUP = "popup/get_popup_progressive_sale";

  static constexpr const char* GET_ACTIVE_ALBUM = "album/get_active_album";
  static constexpr const char* SCORE_STAMPS_COLLECTION = "album/score_stamps_collection";
  static constexpr const char* SCORE_STAMPS_ALBUM = "album/score_stamps_album";
  static constexpr const char* SET_STAMPS_IS_DISPLAYED = "album/set_stamps_is_displayed";
  // Also the beginning of the path below, which adds "_new"; they are two endpoints.
  static constexpr const char* USE_GENIE_STAMP = "album/use_genie_stamp";
  static constexpr const char* USE_GENIE_STAMP_NEW = "album/use_genie_stamp_new";
  static constexpr const char* GET_ALBUM_RANKINGS = "album/get_album_rankings";
  // The path speaks of a claw machine and that of REDEEM_STAMPS of a random prize. Neither
  // contains the word "redeem", so look for those words in the traffic.
  static constexpr const char* GET_STAMP_REDEEM_DATA = "album/get_claw_machine";
  static constexpr const char* REDEEM_STAMPS = "album/convert_stamps_to_random_prize";
  static constexpr const char* SET_STICKY_STAMP_IS_DISPLAYED = "album/set_sticky_stamps_is_displayed";
  // By its path this is the sticky counterpart of SCORE_STAMPS_COLLECTION. The constant resembles
  // the one above it, but the endpoint is another.
  static constexpr const char* SCORE_STICKY_STAMPS_IS_DISPLAYED = "album/score_sticky_stamps_collection";
  static constexpr const char* DELETE_MULTIPLE_ENVELOPES = "album/delete_multiple_pending_envelopes";

  static constexpr const char* COLLECT_STORE_BONUS = "vorastore/collect_store_bonus";
  // Collecting and checking come in pairs with equal endings: none, "_unity", "_infi" and, further
  // down, "_salesfeed". Take both from the same pair, for each ending is an endpoint of its own.
  static constexpr const char* COLLECT_USER_BONUS = "vorastore/collect_user_bonus";
  static constexpr const char* CHECK_USER_BONUS = "vorastore/check_user_bonus";
  static constexpr const char* COLLECT_USER_BONUS_UNITY = "vorastore/collect_user_bonus_unity";
  static constexpr const char* CHECK_USER_BONUS_UNITY = "vorastore/check_user_bonus_unity";
  static constexpr const char* COLLECT_USER_BONUS_INFI = "vorastore/collect_user_bonus_infi";
  static constexpr const char* CHECK_USER_BONUS_INFI = "vorastore/check_user_bonus_infi";
  static constexpr const char* OPEN_MYSTERIOUS_BOX = "vorastore/open_mysterious_box";
  static constexpr const char* COLLECT_RETENTION_BOX = "vorastore/collect_retention_box";
  static constexpr const char* COLLECT_NOTIFICATION_GIFT = "vorastore/collect_notification_gift";
  static constexpr const char* COLLECT_ADS_PLACEMENT = "vorastore/collect_ads_placement";
  static constexpr const char* REQUEST_FOR_IAP_STORE = "vorastore/request_for_iap_store";
  static constexpr const char* GET_COINS_PACKAGES = "vorastore/get_coins_packages";
  static constexpr const char* GET_STORE_SCRATCH_BONUS = "vorastore/get_store_scratch_bonus";
  static constexpr const char* USE_STORE_SCRATCH_BONUS = "vorastore/use_store_scratch_bonus";
  static constexpr const char* GET_DAILY_WHEEL = "vorastore/get_daily_wheel";
  static constexpr const char* COLLECT_DAILY_WHEEL = "vorastore/collect_daily_wheel";
  static constexpr const char* GET_PREMIUM_DAILY_WHEEL = "vorastore/get_premium_daily_wheel";
  static constexpr const char* COLLECT_PREMIUM_DAILY_WHEEL = "vorastore/collect_premium_daily_wheel";
  static constexpr const char* REJECT_DAILY_WHEEL = "vorastore/reject_daily_wheel";
  // The store calls them store items on the wire; "market" appears only in the constant.
  static constexpr const char* GET_MARKET_ITEMS = "vorastore/get_store_items";
  static constexpr const char* COLLECT_USER_BONUS_SALES_FEED = "vorastore/collect_user_bonus_salesfeed";
  static constexpr const char* CHECK_USER_BONUS_SALES_FEED = "vorastore/check_user_bonus_salesfeed";
  static constexpr const char* COLLECT_LOYALTY_PUNCH_CARD = "vorastore/collect_loyalty_card_amount";
  static constexpr const char* GET_ADS_ITEMS = "vorastore/get_ads_item";

  static constexpr const char* GET_PIGGY_DATA = "piggy/get_piggy_data";

  static constexpr const char* GET_ACTIVE_TOURNAMENTS = "tournaments/get_active_tournaments";
  static constexpr const char* JOIN_SLOTS_TOURNAMENT = "tournaments/join_slots_tournament";
  // The paths of this and the next shorten the name to "tr_".
  static constexpr const char* TOURNAMENT_ROYAL_STATUS = "tournaments/tr_status";
  static constexpr const char* TOURNAMENT_ROYAL_JOIN = "tournaments/tr_join";
  static constexpr const char* COLLECT_TOURNANET_SCORE = "tournaments/collect_tournament_score";

  // A lounge by name, yet it lies below "celebleague/" and not below "lounge/".
  static constexpr const char* GET_CELEB_LOUNGE_LOBBY_DATA = "celebleague/get_celeb_lounge_lobby_data";
  static constexpr const char* SEND_CELEB_LEAGUE_STATE_DAILY = "celebleague/send_celeb_league_state_daily";
  static constexpr const char* SEND_CELEB_LEAGUE_STATE_WEEKLY = "celebleague/send_celeb_league_state_weekly";
  static constexpr const char* COLLECT_CELEB_LEAGUE_SCORE = "celebleague/collect_celeb_league_score";
  static constexpr const char* COLLECT_CELEB_EXTRA_CHALLENGES_TASK_REWARD =
      "celebleague/collect_celeb_extra_challenges_task_reward";
  static constexpr const char* GET_CELEB_CHALLENGES_DATA = "celebleague/get_celeb_challenges_data";
  static constexpr const char* GET_CELEB_EXTRA_CHALLENGES_DATA = "celebleague/get_celeb_extra_challenges_data";

  static constexpr const char* GET_SEASON_CHALLENGES_DATA = "season/get_season_challenges_data";
  static constexpr const char* COLLECT_SEASON_INBOX_REWARD = "season/collect_season_inbox_reward";
  static constexpr const char* REPLACE_SEASON_TASK = "season/replace_season_task";
  static constexpr const char* COMPLETE_SEASON_TASK = "season/complete_season_task";
  static constexpr const char* GET_SEASON_RANKINGS = "season/get_season_rankings";
  static constexpr const char* COLLECT_SEASON_INFI_REWARD = "season/collect_season_infi_reward";
  static constexpr const char* COLLECT_SEASON_RANKING_REWARDS = "season/collect_season_ranking_rewards";
  static constexpr const char* IS_SEASON_CHALLENGES_ACTIVE = "season/is_season_challenges_active";
  static constexpr const char* RESTART_VORA_PASS = "season/restart_vora_pass";

  static constexpr const char* GET_FTUE_CHALLENGES = "ftue_challenges/get_ftue_challenges";
  static constexpr const char* COMPLETE_FTUE_CHALLENGE = "ftue_challenges/complete_ftue_task";

  static constexpr const char* GET_PET_CHALLENGES = "pet_challenges/get_pet_challenges";
  static constexpr const char* COMPLETE_PET_CHALLENGE = "pet_challenges/complete_pet_task";
  // Lies below "pet_challenges/" although it names an FTUE event, so don't look for it among the
  // paths of "ftue_challenges/".
  static constexpr const char* UPDATE_SEEN_FINAL_FTUE_EVENT = "pet_challenges/update_is_show_ftue_event";

  static constexpr const char* GET_EXTRA_CHALLENGES_DATA = "challenges/get_extra_challenges_data";
  static constexpr const char* GET_CHASE_CHALLENGES_DATA = "challenges/get_chase_challenges_data";
  static constexpr const char* COLLECT_EXTRA_CHALLENGES_ROOM_BONUS = "challenges/collect_extra_challenges_room_bonus";

  static constexpr const char* GET_MODEL_COLLECTIONS_ITEMS = "lounge/get_model_collections_items";
  static constexpr const char* COLLECT_COTD_SCORE = "lounge/collect_cotd_score";
  static constexpr const char* COLLECT_LEAGUE_SCORE = "lounge/collect_league_score";
  static constexpr const char* GET_SLOTS_HUNT_REWARD_LIST = "lounge/get_slots_hunt_reward_list";
  // This and the next are called "league_challenges" on the wire. COLLECT_LEAGUE_SCORE above is a
  // different endpoint, "lounge/collect_league_score".
  static constexpr const char* GET_LEAGUE_OF_STARS_DATA = "lounge/get_league_challenges_data";
  static constexpr const char* COLLECT_LEAGUE_OF_STARS_SCORE = "lounge/collect_league_challenges_score";

  static constexpr const char* VERIFY_PURCHASE_REQUEST = "payment/verify_purchase_request";
  // Constant and path share this spelling, and the path must keep it to reach the same endpoint.
  // The socket has a command of the same name, which may be under way several times at once there.
  static constexpr const char* EXCUTE_RECIPT = "payment/excute_recipt";
  static constexpr const char* USER_CANCEL_PAYMENT = "payment/user_cancel_payment";

  static constexpr const char* GET_PLAYER_NOTIFICATION_SETTINGS = "notification/get_player_notification_settings";
  static constexpr const char* SEND_REMOTE_NOTIFICATION = "notification/send_remote_notification";
  // Speaks of the socket, but is itself a path for HTTP like its neighbours.
  static constexpr const char* OPT_IN_BY_SOCKET = "notification/opt_in_by_socket";

  // The action is just "get_challenges"; only the group in front says which challenges are meant,
  // so it must not be cut off in reports.
  static constexpr const char* GET_INFINITE_CHALLENGES = "infi_challenges/get_challenges";
  static constexpr const char* INFINITE_CHALLENGES_COLLECT_REWARDS = "infi_challenges/collect_infi_rewards";
  static constexpr const char* INFINITE_CHALLENGES_COLLECT_SECONDARY_BAR_REWARDS =
      "infi_challenges/collect_secondary_bar_reward";
};

}  // namespace http

using http::httpAPICommand;
