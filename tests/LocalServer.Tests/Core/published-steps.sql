-- 1 balances and frames
CREATE TABLE balance_changes ( player INTEGER NOT NULL, key TEXT NOT NULL, coins INTEGER NOT NULL, diamonds INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, key)) WITHOUT ROWID
CREATE TABLE frames ( player INTEGER NOT NULL, frame INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, frame)) WITHOUT ROWID
CREATE TABLE worn_frames (player INTEGER PRIMARY KEY, frame INTEGER NOT NULL)

-- 1 contacts
CREATE TABLE mails (player INTEGER PRIMARY KEY, mail TEXT NOT NULL)
CREATE TABLE phones ( area TEXT NOT NULL, number TEXT NOT NULL, player INTEGER NOT NULL UNIQUE, salt BLOB NOT NULL, password BLOB NOT NULL, PRIMARY KEY (area, number)) WITHOUT ROWID

-- 1 devices
CREATE TABLE devices (hash BLOB PRIMARY KEY, player INTEGER NOT NULL) WITHOUT ROWID

-- 1 hidden in rooms
CREATE TABLE hidden_in_rooms (player INTEGER PRIMARY KEY)

-- 1 likes
CREATE TABLE likes ( liked INTEGER NOT NULL, day INTEGER NOT NULL, player INTEGER NOT NULL, count INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (liked, day, player)) WITHOUT ROWID
CREATE TABLE seen_likes (player INTEGER PRIMARY KEY, count INTEGER NOT NULL)

-- 1 players
CREATE TABLE languages (player INTEGER PRIMARY KEY, language INTEGER NOT NULL)
CREATE TABLE players ( id INTEGER PRIMARY KEY, name TEXT NOT NULL, face TEXT NOT NULL, country INTEGER NOT NULL, sex INTEGER NOT NULL, exp INTEGER NOT NULL DEFAULT 0, level INTEGER NOT NULL DEFAULT 1, vip_exp INTEGER NOT NULL DEFAULT 0, vip_level INTEGER NOT NULL DEFAULT 0, games INTEGER NOT NULL DEFAULT 0, wins INTEGER NOT NULL DEFAULT 0, registered INTEGER NOT NULL, coins INTEGER NOT NULL CHECK (coins >= 0), diamonds INTEGER NOT NULL CHECK (diamonds >= 0))

-- 1 profiles
CREATE TABLE profiles ( player INTEGER PRIMARY KEY, signature TEXT NOT NULL, constellation INTEGER NOT NULL, visiting_card INTEGER NOT NULL, nickname_status INTEGER NOT NULL, hides_broadcasts INTEGER NOT NULL, moving_face TEXT NOT NULL)

-- 1 stopped accounts
CREATE TABLE stopped_accounts (player INTEGER PRIMARY KEY, time INTEGER NOT NULL)

-- 1 tables
CREATE TABLE table_players (table_id INTEGER NOT NULL, player INTEGER NOT NULL, PRIMARY KEY (table_id, player)) WITHOUT ROWID
CREATE TABLE tables (id INTEGER PRIMARY KEY, stake INTEGER NOT NULL)

-- 1 tokens
CREATE TABLE tokens (hash BLOB PRIMARY KEY, player INTEGER NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID

-- 2 goods
CREATE TABLE goods ( player INTEGER NOT NULL, kind INTEGER NOT NULL, id INTEGER NOT NULL, count INTEGER NOT NULL CHECK (count > 0), since INTEGER NOT NULL, until INTEGER, PRIMARY KEY (player, kind, id)) WITHOUT ROWID
CREATE TABLE goods_changes ( number INTEGER PRIMARY KEY, player INTEGER NOT NULL, key TEXT NOT NULL, reason INTEGER NOT NULL, kind INTEGER NOT NULL, id INTEGER NOT NULL, count INTEGER NOT NULL, left INTEGER NOT NULL, time INTEGER NOT NULL, UNIQUE (player, key, kind, id))
CREATE INDEX goods_records ON goods_changes (player, kind, number)
CREATE INDEX goods_with_end ON goods (until) WHERE until IS NOT NULL
CREATE TABLE worn (player INTEGER NOT NULL, kind INTEGER NOT NULL, id INTEGER NOT NULL, PRIMARY KEY (player, kind)) WITHOUT ROWID

-- 3 goods of before
CREATE TABLE players ( id INTEGER PRIMARY KEY, name TEXT NOT NULL, face TEXT NOT NULL, country INTEGER NOT NULL, sex INTEGER NOT NULL, exp INTEGER NOT NULL DEFAULT 0, level INTEGER NOT NULL DEFAULT 1, vip_exp INTEGER NOT NULL DEFAULT 0, vip_level INTEGER NOT NULL DEFAULT 0, games INTEGER NOT NULL DEFAULT 0, wins INTEGER NOT NULL DEFAULT 0, registered INTEGER NOT NULL)
-- gone: CREATE TABLE balance_changes ( player INTEGER NOT NULL, key TEXT NOT NULL, coins INTEGER NOT NULL, diamonds INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, key)) WITHOUT ROWID
-- gone: CREATE TABLE frames ( player INTEGER NOT NULL, frame INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, frame)) WITHOUT ROWID
-- gone: CREATE TABLE players ( id INTEGER PRIMARY KEY, name TEXT NOT NULL, face TEXT NOT NULL, country INTEGER NOT NULL, sex INTEGER NOT NULL, exp INTEGER NOT NULL DEFAULT 0, level INTEGER NOT NULL DEFAULT 1, vip_exp INTEGER NOT NULL DEFAULT 0, vip_level INTEGER NOT NULL DEFAULT 0, games INTEGER NOT NULL DEFAULT 0, wins INTEGER NOT NULL DEFAULT 0, registered INTEGER NOT NULL, coins INTEGER NOT NULL CHECK (coins >= 0), diamonds INTEGER NOT NULL CHECK (diamonds >= 0))
-- gone: CREATE TABLE worn_frames (player INTEGER PRIMARY KEY, frame INTEGER NOT NULL)

-- 4 skills
CREATE TABLE skills (player INTEGER NOT NULL, stake INTEGER NOT NULL, skill REAL NOT NULL, PRIMARY KEY (player, stake)) WITHOUT ROWID

-- 4 uploads
CREATE TABLE uploads (key TEXT PRIMARY KEY, player INTEGER NOT NULL, bytes INTEGER NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID
CREATE INDEX uploads_by_player ON uploads (player)

-- 5 countries of guests

-- 6 rooms
CREATE TABLE room_follows (player INTEGER NOT NULL, room INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID
CREATE TABLE room_members ( player INTEGER NOT NULL, room INTEGER NOT NULL, role INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID
CREATE INDEX room_members_by_room ON room_members (room, role, time)
CREATE TABLE rooms ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL UNIQUE, name TEXT NOT NULL, notice TEXT NOT NULL, cover TEXT NOT NULL, country INTEGER NOT NULL, label INTEGER NOT NULL, layout INTEGER NOT NULL, locked_seats TEXT NOT NULL, is_for_all INTEGER NOT NULL)

-- 7 blocked in rooms
CREATE TABLE room_blocked ( player INTEGER NOT NULL, room INTEGER NOT NULL, blocked_by INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID

-- 7 feedback
CREATE TABLE feedback ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, device BLOB NOT NULL, time INTEGER NOT NULL, text TEXT NOT NULL, picture TEXT NOT NULL, contact TEXT NOT NULL, is_answer INTEGER NOT NULL, is_read INTEGER NOT NULL)
CREATE INDEX feedback_by_writer ON feedback (player, device)

-- 8 friends
CREATE TABLE friend_requests (player INTEGER NOT NULL, asker INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, asker)) WITHOUT ROWID
CREATE TABLE friends (player INTEGER NOT NULL, friend INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, friend)) WITHOUT ROWID
CREATE TABLE recent_players (player INTEGER NOT NULL, other INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, other)) WITHOUT ROWID

-- 9 codes
CREATE TABLE codes ( address TEXT NOT NULL, purpose TEXT NOT NULL, hash BLOB NOT NULL, place TEXT NOT NULL, sent INTEGER NOT NULL, tries INTEGER NOT NULL, PRIMARY KEY (address, purpose))

-- 9 receipts
CREATE TABLE receipts ( token TEXT PRIMARY KEY, player INTEGER NOT NULL, order_name TEXT NOT NULL, account TEXT NOT NULL, product INTEGER NOT NULL, cents INTEGER NOT NULL, time INTEGER NOT NULL, granted INTEGER NOT NULL DEFAULT 0, confirmed INTEGER NOT NULL DEFAULT 0, UNIQUE (player, order_name)) WITHOUT ROWID

-- 10 deeds
CREATE TABLE deeds (player INTEGER NOT NULL, deed TEXT NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (player, deed)) WITHOUT ROWID

-- 10 labels in rooms
CREATE TABLE room_labels (room INTEGER NOT NULL, player INTEGER NOT NULL, label INTEGER NOT NULL, PRIMARY KEY (room, player)) WITHOUT ROWID

-- 10 medals
CREATE TABLE medals (player INTEGER NOT NULL, medal INTEGER NOT NULL, level INTEGER NOT NULL, seen INTEGER NOT NULL, PRIMARY KEY (player, medal)) WITHOUT ROWID
CREATE TABLE worn_medals (player INTEGER NOT NULL, site INTEGER NOT NULL, medal INTEGER NOT NULL, PRIMARY KEY (player, site)) WITHOUT ROWID

-- 10 offers that were taken
CREATE TABLE shop_claims (player INTEGER NOT NULL, offer TEXT NOT NULL, count INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, offer)) WITHOUT ROWID

-- 10 orders of packs
CREATE TABLE pre_orders ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, product INTEGER NOT NULL, gift INTEGER NOT NULL, gift_index INTEGER NOT NULL, activity INTEGER NOT NULL)

-- 10 payments that come later
CREATE TABLE receipts ( token TEXT PRIMARY KEY, player INTEGER NOT NULL, order_name TEXT NOT NULL, account TEXT NOT NULL, product INTEGER NOT NULL, cents INTEGER NOT NULL, time INTEGER NOT NULL, granted INTEGER NOT NULL DEFAULT 0, confirmed INTEGER NOT NULL DEFAULT 0, paid INTEGER NOT NULL DEFAULT 0, UNIQUE (player, order_name)) WITHOUT ROWID
-- gone: CREATE TABLE receipts ( token TEXT PRIMARY KEY, player INTEGER NOT NULL, order_name TEXT NOT NULL, account TEXT NOT NULL, product INTEGER NOT NULL, cents INTEGER NOT NULL, time INTEGER NOT NULL, granted INTEGER NOT NULL DEFAULT 0, confirmed INTEGER NOT NULL DEFAULT 0, UNIQUE (player, order_name)) WITHOUT ROWID

-- 10 piggy banks
CREATE TABLE piggy_banks (player INTEGER PRIMARY KEY, number INTEGER NOT NULL, coins INTEGER NOT NULL)

-- 10 returning players
CREATE TABLE returns (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, time INTEGER NOT NULL, answer TEXT)
CREATE TABLE visits (player INTEGER PRIMARY KEY, last INTEGER NOT NULL)

-- 11 settings of rooms
CREATE TABLE rooms ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL UNIQUE, name TEXT NOT NULL, notice TEXT NOT NULL, cover TEXT NOT NULL, country INTEGER NOT NULL, label INTEGER NOT NULL, layout INTEGER NOT NULL, locked_seats TEXT NOT NULL, is_for_all INTEGER NOT NULL, club_name TEXT NOT NULL DEFAULT '', club_named INTEGER NOT NULL DEFAULT 0, fee INTEGER NOT NULL DEFAULT 0, is_in_feed INTEGER NOT NULL DEFAULT 1, admin_rights INTEGER NOT NULL DEFAULT 7)
-- gone: CREATE TABLE rooms ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL UNIQUE, name TEXT NOT NULL, notice TEXT NOT NULL, cover TEXT NOT NULL, country INTEGER NOT NULL, label INTEGER NOT NULL, layout INTEGER NOT NULL, locked_seats TEXT NOT NULL, is_for_all INTEGER NOT NULL)

-- 12 points of rooms
CREATE TABLE room_points ( room INTEGER NOT NULL, day INTEGER NOT NULL, player INTEGER NOT NULL, source INTEGER NOT NULL, amount INTEGER NOT NULL, points INTEGER NOT NULL, PRIMARY KEY (room, day, player, source)) WITHOUT ROWID

-- 12 winnings of the week
CREATE TABLE winnings (player INTEGER NOT NULL, week INTEGER NOT NULL, ranking INTEGER NOT NULL, coins INTEGER NOT NULL, PRIMARY KEY (week, ranking, player)) WITHOUT ROWID

-- 13 reports from rooms
CREATE TABLE room_reports ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, source INTEGER NOT NULL, about INTEGER NOT NULL, reason INTEGER NOT NULL, text TEXT NOT NULL, context TEXT NOT NULL, time INTEGER NOT NULL)

-- 14 backgrounds of rooms
CREATE TABLE rooms ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL UNIQUE, name TEXT NOT NULL, notice TEXT NOT NULL, cover TEXT NOT NULL, country INTEGER NOT NULL, label INTEGER NOT NULL, layout INTEGER NOT NULL, locked_seats TEXT NOT NULL, is_for_all INTEGER NOT NULL, club_name TEXT NOT NULL DEFAULT '', club_named INTEGER NOT NULL DEFAULT 0, fee INTEGER NOT NULL DEFAULT 0, is_in_feed INTEGER NOT NULL DEFAULT 1, admin_rights INTEGER NOT NULL DEFAULT 7, background INTEGER NOT NULL DEFAULT 0)
-- gone: CREATE TABLE rooms ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL UNIQUE, name TEXT NOT NULL, notice TEXT NOT NULL, cover TEXT NOT NULL, country INTEGER NOT NULL, label INTEGER NOT NULL, layout INTEGER NOT NULL, locked_seats TEXT NOT NULL, is_for_all INTEGER NOT NULL, club_name TEXT NOT NULL DEFAULT '', club_named INTEGER NOT NULL DEFAULT 0, fee INTEGER NOT NULL DEFAULT 0, is_in_feed INTEGER NOT NULL DEFAULT 1, admin_rights INTEGER NOT NULL DEFAULT 7)

-- 14 gifts on their way
CREATE TABLE private_gifts (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, receiver INTEGER NOT NULL, gift INTEGER NOT NULL, count INTEGER NOT NULL)

-- 14 private messages
CREATE TABLE private_messages (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, sender INTEGER NOT NULL, time INTEGER NOT NULL, type INTEGER NOT NULL, number TEXT NOT NULL, body TEXT NOT NULL)
CREATE UNIQUE INDEX private_messages_by_number ON private_messages (sender, number)
CREATE UNIQUE INDEX private_messages_by_time ON private_messages (player, time)

-- 15 rented places for chests
CREATE TABLE chest_places (player INTEGER PRIMARY KEY, until INTEGER NOT NULL)

-- 16 chests that were won
CREATE TABLE won_chests ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, type INTEGER NOT NULL, place INTEGER NOT NULL, choice INTEGER NOT NULL, seconds INTEGER NOT NULL, start INTEGER NOT NULL DEFAULT 0, end INTEGER NOT NULL DEFAULT 0, queued INTEGER NOT NULL DEFAULT 0, opened INTEGER)

-- 17 gifts in rooms
CREATE TABLE room_gifts (room INTEGER NOT NULL, day INTEGER NOT NULL, time INTEGER NOT NULL, gift INTEGER NOT NULL, points INTEGER NOT NULL)
CREATE INDEX room_gifts_of_day ON room_gifts (room, day)
CREATE TABLE room_wages (room INTEGER NOT NULL, day INTEGER NOT NULL, rate INTEGER NOT NULL, PRIMARY KEY (room, day)) WITHOUT ROWID

-- 17 help of friends
CREATE TABLE friend_help (player INTEGER NOT NULL, friend INTEGER NOT NULL, day INTEGER NOT NULL, is_received INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, friend, day)) WITHOUT ROWID

-- 17 mail
CREATE TABLE mail (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, letter TEXT NOT NULL, time INTEGER NOT NULL, is_read INTEGER NOT NULL DEFAULT 0, is_received INTEGER NOT NULL DEFAULT 0, is_deleted INTEGER NOT NULL DEFAULT 0, UNIQUE (player, letter))

-- 17 news that were told
CREATE TABLE told_news (player INTEGER NOT NULL, news TEXT NOT NULL, PRIMARY KEY (player, news)) WITHOUT ROWID

-- 17 prizes for the chests of a week
CREATE TABLE chest_week_prizes (player INTEGER NOT NULL, week INTEGER NOT NULL, level INTEGER NOT NULL, PRIMARY KEY (player, week, level))

-- 18 closeness of friends
CREATE TABLE closeness (player INTEGER NOT NULL, friend INTEGER NOT NULL, points INTEGER NOT NULL, level INTEGER NOT NULL, last_day INTEGER NOT NULL, gifts INTEGER NOT NULL, games INTEGER NOT NULL, game_day INTEGER NOT NULL, talks INTEGER NOT NULL, talk_day INTEGER NOT NULL, PRIMARY KEY (player, friend)) WITHOUT ROWID
CREATE TABLE closeness_news (player INTEGER NOT NULL, friend INTEGER NOT NULL, type INTEGER NOT NULL, PRIMARY KEY (player, friend)) WITHOUT ROWID

-- 18 hints that players have seen
CREATE TABLE seen_hints (player INTEGER NOT NULL, hint INTEGER NOT NULL, PRIMARY KEY (player, hint)) WITHOUT ROWID

-- 18 rooms without flying words
CREATE TABLE rooms_without_flying_words (room INTEGER PRIMARY KEY)

-- 18 who may write in rooms
CREATE TABLE room_chat_limits (room INTEGER PRIMARY KEY, limit_level INTEGER NOT NULL)

-- 18 who was sent out of rooms
CREATE TABLE room_kicks (id INTEGER PRIMARY KEY, room INTEGER NOT NULL, player INTEGER NOT NULL, kicked_by INTEGER NOT NULL, time INTEGER NOT NULL)
CREATE INDEX room_kicks_by_room ON room_kicks (room, id)

-- 19 gifts on walls
CREATE TABLE gift_walls (player INTEGER NOT NULL, gift INTEGER NOT NULL, giver INTEGER NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (player, gift, giver)) WITHOUT ROWID

-- 24 kinds of rooms
CREATE TABLE rooms ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL UNIQUE, name TEXT NOT NULL, notice TEXT NOT NULL, cover TEXT NOT NULL, country INTEGER NOT NULL, label INTEGER NOT NULL, layout INTEGER NOT NULL, locked_seats TEXT NOT NULL, is_for_all INTEGER NOT NULL, club_name TEXT NOT NULL DEFAULT '', club_named INTEGER NOT NULL DEFAULT 0, fee INTEGER NOT NULL DEFAULT 0, is_in_feed INTEGER NOT NULL DEFAULT 1, admin_rights INTEGER NOT NULL DEFAULT 7, background INTEGER NOT NULL DEFAULT 0, kind INTEGER NOT NULL DEFAULT 1, castle_until INTEGER NOT NULL DEFAULT 0, castle_renews INTEGER NOT NULL DEFAULT 0)
-- gone: CREATE TABLE rooms ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL UNIQUE, name TEXT NOT NULL, notice TEXT NOT NULL, cover TEXT NOT NULL, country INTEGER NOT NULL, label INTEGER NOT NULL, layout INTEGER NOT NULL, locked_seats TEXT NOT NULL, is_for_all INTEGER NOT NULL, club_name TEXT NOT NULL DEFAULT '', club_named INTEGER NOT NULL DEFAULT 0, fee INTEGER NOT NULL DEFAULT 0, is_in_feed INTEGER NOT NULL DEFAULT 1, admin_rights INTEGER NOT NULL DEFAULT 7, background INTEGER NOT NULL DEFAULT 0)

-- 25 who is silent in rooms, and who was sent out
CREATE TABLE room_sent_out (player INTEGER NOT NULL, room INTEGER NOT NULL, until INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID
CREATE TABLE room_silenced (player INTEGER NOT NULL, room INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID

-- 27 gifts of those who would like to be friends
CREATE TABLE friend_gifts (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, giver INTEGER NOT NULL, gift INTEGER NOT NULL, time INTEGER NOT NULL)

-- 28 titles of gifts
CREATE TABLE gift_titles (player INTEGER NOT NULL, gift INTEGER NOT NULL, month INTEGER NOT NULL, giver INTEGER NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (player, gift, month, giver)) WITHOUT ROWID

-- 29 when members were in their rooms
CREATE TABLE room_members ( player INTEGER NOT NULL, room INTEGER NOT NULL, role INTEGER NOT NULL, time INTEGER NOT NULL, seen INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, room)) WITHOUT ROWID
-- gone: CREATE TABLE room_members ( player INTEGER NOT NULL, room INTEGER NOT NULL, role INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID

-- 30 tutorials that players have seen
CREATE TABLE tutorials (player INTEGER NOT NULL, tutorial INTEGER NOT NULL, step INTEGER NOT NULL, PRIMARY KEY (player, tutorial)) WITHOUT ROWID

-- 30 what makes chests faster
CREATE TABLE won_chests ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, type INTEGER NOT NULL, place INTEGER NOT NULL, choice INTEGER NOT NULL, seconds INTEGER NOT NULL, start INTEGER NOT NULL DEFAULT 0, end INTEGER NOT NULL DEFAULT 0, queued INTEGER NOT NULL DEFAULT 0, opened INTEGER, helped INTEGER NOT NULL DEFAULT 0, speed REAL NOT NULL DEFAULT 1)
-- gone: CREATE TABLE won_chests ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, type INTEGER NOT NULL, place INTEGER NOT NULL, choice INTEGER NOT NULL, seconds INTEGER NOT NULL, start INTEGER NOT NULL DEFAULT 0, end INTEGER NOT NULL DEFAULT 0, queued INTEGER NOT NULL DEFAULT 0, opened INTEGER)

-- 31 closed games of rooms
CREATE TABLE closed_room_games (room INTEGER NOT NULL, game INTEGER NOT NULL, PRIMARY KEY (room, game)) WITHOUT ROWID

-- 31 seats in rooms
CREATE TABLE room_seats (player INTEGER PRIMARY KEY, room INTEGER NOT NULL, seat INTEGER NOT NULL, is_muted INTEGER NOT NULL)

-- 32 gifts by day
CREATE TABLE gift_days ( day INTEGER NOT NULL, room INTEGER NOT NULL, player INTEGER NOT NULL, receiver INTEGER NOT NULL, diamonds INTEGER NOT NULL, coins INTEGER NOT NULL, PRIMARY KEY (day, room, player, receiver)) WITHOUT ROWID

-- 32 who has rated the game
CREATE TABLE ratings (player INTEGER PRIMARY KEY, asked INTEGER NOT NULL, has_answered INTEGER NOT NULL)

-- 33 hearts on the seats
CREATE TABLE room_seats (player INTEGER PRIMARY KEY, room INTEGER NOT NULL, seat INTEGER NOT NULL, is_muted INTEGER NOT NULL, hearts INTEGER NOT NULL DEFAULT 0)
-- gone: CREATE TABLE room_seats (player INTEGER PRIMARY KEY, room INTEGER NOT NULL, seat INTEGER NOT NULL, is_muted INTEGER NOT NULL)

-- 34 deeds that count once
CREATE TABLE deeds_once (player INTEGER NOT NULL, deed TEXT NOT NULL, what INTEGER NOT NULL, day INTEGER NOT NULL, PRIMARY KEY (player, deed, what)) WITHOUT ROWID

-- 34 medals that are won anew each month
CREATE TABLE medals (player INTEGER NOT NULL, medal INTEGER NOT NULL, level INTEGER NOT NULL, seen INTEGER NOT NULL, month INTEGER NOT NULL DEFAULT 0, won INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, medal)) WITHOUT ROWID
-- gone: CREATE TABLE medals (player INTEGER NOT NULL, medal INTEGER NOT NULL, level INTEGER NOT NULL, seen INTEGER NOT NULL, PRIMARY KEY (player, medal)) WITHOUT ROWID

-- 34 returning players are asked after a game
CREATE TABLE returns (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, time INTEGER NOT NULL, answer TEXT, asked INTEGER NOT NULL DEFAULT 0)
-- gone: CREATE TABLE returns (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, time INTEGER NOT NULL, answer TEXT)

-- 34 rounds of bingo
CREATE TABLE bingo_records (player INTEGER PRIMARY KEY, rounds INTEGER NOT NULL, wins INTEGER NOT NULL)

-- 34 skills by rule
CREATE TABLE rule_skills ( player INTEGER NOT NULL, rule INTEGER NOT NULL, stake INTEGER NOT NULL, skill REAL NOT NULL, PRIMARY KEY (player, rule, stake)) WITHOUT ROWID
-- gone: CREATE TABLE skills (player INTEGER NOT NULL, stake INTEGER NOT NULL, skill REAL NOT NULL, PRIMARY KEY (player, stake)) WITHOUT ROWID

-- 34 what small gifts are worth
CREATE TABLE closeness (player INTEGER NOT NULL, friend INTEGER NOT NULL, points INTEGER NOT NULL, level INTEGER NOT NULL, last_day INTEGER NOT NULL, gifts INTEGER NOT NULL, games INTEGER NOT NULL, game_day INTEGER NOT NULL, talks INTEGER NOT NULL, talk_day INTEGER NOT NULL, gift_rest INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, friend)) WITHOUT ROWID
-- gone: CREATE TABLE closeness (player INTEGER NOT NULL, friend INTEGER NOT NULL, points INTEGER NOT NULL, level INTEGER NOT NULL, last_day INTEGER NOT NULL, gifts INTEGER NOT NULL, games INTEGER NOT NULL, game_day INTEGER NOT NULL, talks INTEGER NOT NULL, talk_day INTEGER NOT NULL, PRIMARY KEY (player, friend)) WITHOUT ROWID

-- 35 blocked players
CREATE TABLE blocked_players (player INTEGER NOT NULL, other INTEGER NOT NULL, is_blocked INTEGER NOT NULL, PRIMARY KEY (player, other)) WITHOUT ROWID

-- 35 hosts
CREATE TABLE hosts (player INTEGER PRIMARY KEY) WITHOUT ROWID

-- 36 gifts to those who have gone

-- 36 help of today only
CREATE INDEX friend_help_by_day ON friend_help (day)

-- 36 letters whose gifts nobody took
CREATE TABLE mail (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, letter TEXT NOT NULL, time INTEGER NOT NULL, is_read INTEGER NOT NULL DEFAULT 0, is_received INTEGER NOT NULL DEFAULT 0, is_deleted INTEGER NOT NULL DEFAULT 0, paid_until INTEGER NOT NULL DEFAULT 0, UNIQUE (player, letter))
-- gone: CREATE TABLE mail (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, letter TEXT NOT NULL, time INTEGER NOT NULL, is_read INTEGER NOT NULL DEFAULT 0, is_received INTEGER NOT NULL DEFAULT 0, is_deleted INTEGER NOT NULL DEFAULT 0, UNIQUE (player, letter))

-- 36 lucky draws of all seasons

-- 36 titles of those who have gone

-- 36 what was worn before
CREATE TABLE worn (player INTEGER NOT NULL, kind INTEGER NOT NULL, id INTEGER NOT NULL, former INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, kind)) WITHOUT ROWID
-- gone: CREATE TABLE worn (player INTEGER NOT NULL, kind INTEGER NOT NULL, id INTEGER NOT NULL, PRIMARY KEY (player, kind)) WITHOUT ROWID

-- 41 daily gifts
CREATE TABLE calendar_days (player INTEGER NOT NULL, day INTEGER NOT NULL, late INTEGER NOT NULL, PRIMARY KEY (player, day)) WITHOUT ROWID
CREATE TABLE gift_calendars (player INTEGER PRIMARY KEY, type INTEGER NOT NULL, first_day INTEGER NOT NULL)

-- 41 daily tasks
CREATE TABLE daily_tasks ( player INTEGER NOT NULL, day INTEGER NOT NULL, place INTEGER NOT NULL, quality INTEGER NOT NULL, condition INTEGER NOT NULL, count INTEGER NOT NULL, start INTEGER NOT NULL, state INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, day, place)) WITHOUT ROWID

-- 41 goals of invitations
CREATE TABLE invitation_goals ( player INTEGER NOT NULL, season INTEGER NOT NULL, goal INTEGER NOT NULL, start INTEGER NOT NULL, state INTEGER NOT NULL DEFAULT 0, seen INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, season, goal)) WITHOUT ROWID
CREATE TABLE invitation_points ( player INTEGER NOT NULL, friend INTEGER NOT NULL, deed INTEGER NOT NULL, points INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, friend, deed)) WITHOUT ROWID

-- 41 gold passes
CREATE TABLE pass_prizes ( player INTEGER NOT NULL, season INTEGER NOT NULL, level INTEGER NOT NULL, is_pass INTEGER NOT NULL, PRIMARY KEY (player, season, level, is_pass)) WITHOUT ROWID
CREATE TABLE passes ( player INTEGER NOT NULL, season INTEGER NOT NULL, experience INTEGER NOT NULL DEFAULT 0, is_bought INTEGER NOT NULL DEFAULT 0, coins INTEGER NOT NULL DEFAULT 0, day INTEGER NOT NULL DEFAULT 0, games INTEGER NOT NULL DEFAULT 0, is_over INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, season)) WITHOUT ROWID

-- 41 invited friends
CREATE INDEX friends_by_inviter ON invited_friends (inviter)
CREATE TABLE invitation_codes (player INTEGER PRIMARY KEY, code TEXT NOT NULL UNIQUE) WITHOUT ROWID
CREATE TABLE invited_friends ( friend INTEGER NOT NULL, inviter INTEGER NOT NULL, code TEXT NOT NULL, device BLOB, time INTEGER NOT NULL, counts INTEGER NOT NULL DEFAULT 0, games INTEGER NOT NULL DEFAULT 0, seen INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (friend, inviter)) WITHOUT ROWID

-- 41 letters with prizes of their own
CREATE TABLE mail (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, letter TEXT NOT NULL, time INTEGER NOT NULL, is_read INTEGER NOT NULL DEFAULT 0, is_received INTEGER NOT NULL DEFAULT 0, is_deleted INTEGER NOT NULL DEFAULT 0, paid_until INTEGER NOT NULL DEFAULT 0, gifts TEXT, UNIQUE (player, letter))
-- gone: CREATE TABLE mail (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, letter TEXT NOT NULL, time INTEGER NOT NULL, is_read INTEGER NOT NULL DEFAULT 0, is_received INTEGER NOT NULL DEFAULT 0, is_deleted INTEGER NOT NULL DEFAULT 0, paid_until INTEGER NOT NULL DEFAULT 0, UNIQUE (player, letter))

-- 41 play money that was won
CREATE TABLE play_money (player INTEGER NOT NULL, name TEXT NOT NULL, cents INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, name)) WITHOUT ROWID

-- 41 what friends win
CREATE TABLE friend_income ( player INTEGER NOT NULL, friend INTEGER NOT NULL, day INTEGER NOT NULL, parts INTEGER NOT NULL, paid INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, day, friend)) WITHOUT ROWID

-- 42 boats
CREATE TABLE boats (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, week INTEGER NOT NULL, joined INTEGER NOT NULL, score INTEGER NOT NULL DEFAULT 0, things INTEGER NOT NULL DEFAULT 0, ended INTEGER NOT NULL DEFAULT 0)
CREATE INDEX boats_of_players ON boats (player, week)

-- 42 ends of rankings
CREATE TABLE rank_ends (player INTEGER NOT NULL, contest TEXT NOT NULL, number INTEGER NOT NULL, place INTEGER NOT NULL, before INTEGER NOT NULL, after INTEGER NOT NULL, gifts TEXT NOT NULL, PRIMARY KEY (player, contest, number)) WITHOUT ROWID

-- 42 games of blocks and fruits
CREATE TABLE bought_helpers (player INTEGER NOT NULL, helper INTEGER NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (player, helper)) WITHOUT ROWID
CREATE TABLE puzzles (player INTEGER NOT NULL, game INTEGER NOT NULL, room INTEGER NOT NULL, sign TEXT NOT NULL, played INTEGER NOT NULL, since INTEGER NOT NULL, revives INTEGER NOT NULL, shares INTEGER NOT NULL, may_share INTEGER NOT NULL, grown INTEGER NOT NULL, saved BLOB, score INTEGER, PRIMARY KEY (player, game))

-- 42 groups of the leagues
CREATE TABLE league_groups (week INTEGER NOT NULL, player INTEGER NOT NULL, league INTEGER NOT NULL, number INTEGER NOT NULL, PRIMARY KEY (week, player)) WITHOUT ROWID
CREATE INDEX league_members ON league_groups (week, league, number)

-- 42 leagues
CREATE TABLE leagues (player INTEGER PRIMARY KEY, league INTEGER NOT NULL, stars INTEGER NOT NULL, since INTEGER NOT NULL)
CREATE INDEX legends ON leagues (league, stars DESC, since)

-- 42 results of blocks and fruits
CREATE TABLE puzzle_results (player INTEGER NOT NULL, game INTEGER NOT NULL, week INTEGER NOT NULL, score INTEGER NOT NULL, PRIMARY KEY (week, game, player)) WITHOUT ROWID

-- 42 stakes of those who wait
CREATE TABLE tables (id INTEGER PRIMARY KEY, stake INTEGER NOT NULL, is_waiting INTEGER NOT NULL DEFAULT 0)
-- gone: CREATE TABLE tables (id INTEGER PRIMARY KEY, stake INTEGER NOT NULL)

-- 42 the week that runs
CREATE TABLE running_week (id INTEGER PRIMARY KEY CHECK (id = 0), week INTEGER NOT NULL)

-- 42 winnings in their order
CREATE TABLE winnings (player INTEGER NOT NULL, week INTEGER NOT NULL, ranking INTEGER NOT NULL, coins INTEGER NOT NULL, since INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (week, ranking, player)) WITHOUT ROWID
CREATE INDEX winnings_in_order ON winnings (week, ranking, coins DESC, since)
-- gone: CREATE TABLE winnings (player INTEGER NOT NULL, week INTEGER NOT NULL, ranking INTEGER NOT NULL, coins INTEGER NOT NULL, PRIMARY KEY (week, ranking, player)) WITHOUT ROWID

-- 43 bingos of rooms
CREATE TABLE room_bingo_winners (bingo TEXT NOT NULL, place INTEGER NOT NULL, player INTEGER NOT NULL, card INTEGER NOT NULL, PRIMARY KEY (bingo, place)) WITHOUT ROWID
CREATE TABLE room_bingos (id TEXT PRIMARY KEY, room INTEGER NOT NULL, ended INTEGER NOT NULL) WITHOUT ROWID
CREATE INDEX room_bingos_of_room ON room_bingos (room, ended)

-- 44 guessed numbers
CREATE TABLE guess_bets (round INTEGER NOT NULL, player INTEGER NOT NULL, area INTEGER NOT NULL, room INTEGER NOT NULL, stake INTEGER NOT NULL, won INTEGER, PRIMARY KEY (round, player, area)) WITHOUT ROWID
CREATE TABLE guess_numbers (round INTEGER PRIMARY KEY, number INTEGER NOT NULL)

-- 45 bingo draws
CREATE TABLE bingo_draw_cards (round INTEGER NOT NULL, player INTEGER NOT NULL, stake INTEGER NOT NULL, cards TEXT NOT NULL, won INTEGER, PRIMARY KEY (round, player)) WITHOUT ROWID
CREATE TABLE bingo_draws (round INTEGER PRIMARY KEY, balls TEXT NOT NULL, lucky INTEGER NOT NULL)

-- 47 coins on tables
CREATE TABLE laid_coins (game TEXT NOT NULL, player INTEGER NOT NULL, coins INTEGER NOT NULL, PRIMARY KEY (game, player)) WITHOUT ROWID

-- 47 funds of games of chance
CREATE TABLE game_funds (game TEXT PRIMARY KEY, house INTEGER NOT NULL, jackpot INTEGER NOT NULL, prizes INTEGER NOT NULL) WITHOUT ROWID

-- 47 winners of a day
CREATE TABLE day_winners (game TEXT NOT NULL, day TEXT NOT NULL, player INTEGER NOT NULL, won INTEGER NOT NULL, PRIMARY KEY (game, day, player)) WITHOUT ROWID

-- 50 auctions
CREATE TABLE auction_bids (lot INTEGER NOT NULL, player INTEGER NOT NULL, price INTEGER NOT NULL, time INTEGER NOT NULL, state INTEGER NOT NULL, is_told INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (lot, player)) WITHOUT ROWID
CREATE INDEX auction_bids_of_player ON auction_bids (player, time)

-- 50 cars of guests
CREATE TABLE guest_cars (guest INTEGER PRIMARY KEY, fault INTEGER NOT NULL, hit_at INTEGER NOT NULL, shielded_at INTEGER NOT NULL)
CREATE TABLE invited_guests (guest INTEGER PRIMARY KEY, since INTEGER NOT NULL)

-- 50 contests of travellers
CREATE TABLE contest_pictures ( player INTEGER NOT NULL, contest INTEGER NOT NULL, pictures INTEGER NOT NULL, ranked INTEGER NOT NULL, time INTEGER NOT NULL, rivals INTEGER NOT NULL, place INTEGER NOT NULL DEFAULT 0, is_paid INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, contest)) WITHOUT ROWID
CREATE INDEX pictures_of_contest ON contest_pictures (contest)

-- 50 gifts to watched players
CREATE TABLE watch_gifts (game INTEGER NOT NULL, player INTEGER NOT NULL, room INTEGER NOT NULL, giver INTEGER NOT NULL, count INTEGER NOT NULL, diamonds INTEGER NOT NULL, told INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (game, player, room, giver)) WITHOUT ROWID

-- 50 great gifts in rooms
CREATE TABLE great_gifts (room INTEGER NOT NULL, time INTEGER NOT NULL, player INTEGER NOT NULL, receiver INTEGER NOT NULL, gift INTEGER NOT NULL, count INTEGER NOT NULL)
CREATE INDEX great_gifts_of_room ON great_gifts (room, time)

-- 50 invitations to the road
CREATE TABLE road_invitations (player INTEGER NOT NULL, friend INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, friend)) WITHOUT ROWID

-- 50 pictures of seats
CREATE TABLE seat_pictures (key TEXT PRIMARY KEY, player INTEGER NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID

-- 50 points of clubs
CREATE TABLE club_members (player INTEGER NOT NULL, room INTEGER NOT NULL, points INTEGER NOT NULL, told INTEGER NOT NULL, PRIMARY KEY (player, room)) WITHOUT ROWID
CREATE TABLE club_points (room INTEGER NOT NULL, week INTEGER NOT NULL, player INTEGER NOT NULL, points INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (room, week, player)) WITHOUT ROWID
CREATE INDEX club_points_ranked ON club_points (room, week, points DESC, time)
CREATE TABLE club_scores (room INTEGER NOT NULL, week INTEGER NOT NULL, task INTEGER NOT NULL, points INTEGER NOT NULL, PRIMARY KEY (room, week, task)) WITHOUT ROWID
CREATE TABLE club_weeks (room INTEGER NOT NULL, week INTEGER NOT NULL, place INTEGER NOT NULL, PRIMARY KEY (room, week)) WITHOUT ROWID

-- 50 raids
CREATE TABLE open_raids (player INTEGER PRIMARY KEY, kind INTEGER NOT NULL, target INTEGER NOT NULL, rate INTEGER NOT NULL, energy INTEGER NOT NULL, waits INTEGER NOT NULL)
CREATE TABLE raids ( id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, raider INTEGER NOT NULL, kind INTEGER NOT NULL, crystals INTEGER NOT NULL, time INTEGER NOT NULL, is_paid_back INTEGER NOT NULL DEFAULT 0)
CREATE INDEX raids_on ON raids (player, time)

-- 50 to whom rooms were sent
CREATE TABLE room_shares (player INTEGER NOT NULL, room INTEGER NOT NULL, friend INTEGER NOT NULL, day INTEGER NOT NULL, PRIMARY KEY (player, room, friend, day)) WITHOUT ROWID

-- 50 travellers
CREATE TABLE stops_reached (player INTEGER NOT NULL, stop INTEGER NOT NULL, time INTEGER NOT NULL, car INTEGER NOT NULL, PRIMARY KEY (player, stop)) WITHOUT ROWID
CREATE TABLE travellers ( player INTEGER PRIMARY KEY, stop INTEGER NOT NULL, distance INTEGER NOT NULL, since INTEGER NOT NULL, car INTEGER NOT NULL, fault INTEGER NOT NULL, rested_at INTEGER NOT NULL, begun INTEGER NOT NULL, seen INTEGER NOT NULL)

-- 50 what people do in rooms
CREATE TABLE room_deeds ( player INTEGER NOT NULL, day INTEGER NOT NULL, room INTEGER NOT NULL, deed INTEGER NOT NULL, amount INTEGER NOT NULL, PRIMARY KEY (player, day, room, deed)) WITHOUT ROWID
CREATE INDEX room_deeds_of_room ON room_deeds (room, day, deed, amount)
CREATE TABLE room_points ( room INTEGER NOT NULL, day INTEGER NOT NULL, player INTEGER NOT NULL, source INTEGER NOT NULL, points INTEGER NOT NULL, PRIMARY KEY (room, day, player, source)) WITHOUT ROWID
-- gone: CREATE TABLE room_points ( room INTEGER NOT NULL, day INTEGER NOT NULL, player INTEGER NOT NULL, source INTEGER NOT NULL, amount INTEGER NOT NULL, points INTEGER NOT NULL, PRIMARY KEY (room, day, player, source)) WITHOUT ROWID

-- 50 what rooms watch
CREATE TABLE room_shows (room INTEGER PRIMARY KEY, player INTEGER NOT NULL, choice TEXT NOT NULL, stopped INTEGER NOT NULL)

-- 50 who is not drawn
CREATE TABLE room_undrawn (player INTEGER PRIMARY KEY)

-- 51 draws of vouchers
CREATE TABLE room_winners (player INTEGER NOT NULL, game INTEGER NOT NULL, won INTEGER NOT NULL, time INTEGER NOT NULL)
CREATE INDEX room_winners_by_time ON room_winners (time)
CREATE TABLE voucher_draws (type INTEGER NOT NULL, day INTEGER NOT NULL, number INTEGER NOT NULL, tickets INTEGER NOT NULL, winner INTEGER NOT NULL, is_taken INTEGER NOT NULL, PRIMARY KEY (type, day, number)) WITHOUT ROWID

-- 52 stakes of all kinds
CREATE TABLE tables (id INTEGER PRIMARY KEY, stake INTEGER NOT NULL, is_waiting INTEGER NOT NULL DEFAULT 0, kind INTEGER NOT NULL DEFAULT 0, thing INTEGER NOT NULL DEFAULT 0)
-- gone: CREATE TABLE tables (id INTEGER PRIMARY KEY, stake INTEGER NOT NULL, is_waiting INTEGER NOT NULL DEFAULT 0)

-- 52 what goes on in rooms
CREATE TABLE kept_play (game TEXT NOT NULL, room INTEGER NOT NULL, id TEXT NOT NULL, state TEXT NOT NULL, PRIMARY KEY (game, room, id)) WITHOUT ROWID

-- 53 who has left games
CREATE TABLE left_games (player INTEGER PRIMARY KEY, day INTEGER NOT NULL, count INTEGER NOT NULL, free_at INTEGER NOT NULL)

-- 54 reports that were right
CREATE TABLE bad_conduct (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, day INTEGER NOT NULL)
CREATE INDEX bad_conduct_by_player ON bad_conduct (player)

-- 55 medals of friendships that grew while somebody was away
CREATE TABLE closeness_news (player INTEGER NOT NULL, friend INTEGER NOT NULL, type INTEGER NOT NULL, medals TEXT NOT NULL DEFAULT '[]', PRIMARY KEY (player, friend)) WITHOUT ROWID
-- gone: CREATE TABLE closeness_news (player INTEGER NOT NULL, friend INTEGER NOT NULL, type INTEGER NOT NULL, PRIMARY KEY (player, friend)) WITHOUT ROWID

-- 56 missed rounds of bingo
CREATE TABLE missed_bingo (player INTEGER PRIMARY KEY, coins INTEGER NOT NULL)

-- 57 givers of the week
CREATE TABLE gift_weeks (week INTEGER NOT NULL, gift INTEGER NOT NULL, player INTEGER NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (week, gift, player)) WITHOUT ROWID

-- 58 answers to changes
CREATE TABLE answered_requests (number INTEGER PRIMARY KEY, player INTEGER NOT NULL, request TEXT NOT NULL, answer BLOB NOT NULL)
CREATE INDEX answered_requests_by_player ON answered_requests (player)

-- 59 the calendar of gifts before
CREATE TABLE gift_calendars (player INTEGER PRIMARY KEY, type INTEGER NOT NULL, first_day INTEGER NOT NULL, former_type INTEGER NOT NULL DEFAULT 0, former_day INTEGER NOT NULL DEFAULT 0)
-- gone: CREATE TABLE gift_calendars (player INTEGER PRIMARY KEY, type INTEGER NOT NULL, first_day INTEGER NOT NULL)

-- 60 games that ended without their players
CREATE TABLE missed_games (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, news TEXT NOT NULL, coins INTEGER NOT NULL)
-- gone: CREATE TABLE missed_bingo (player INTEGER PRIMARY KEY, coins INTEGER NOT NULL)

-- 61 what quiet weeks took of a friendship
CREATE TABLE closeness (player INTEGER NOT NULL, friend INTEGER NOT NULL, points INTEGER NOT NULL, level INTEGER NOT NULL, last_day INTEGER NOT NULL, gifts INTEGER NOT NULL, games INTEGER NOT NULL, game_day INTEGER NOT NULL, talks INTEGER NOT NULL, talk_day INTEGER NOT NULL, gift_rest INTEGER NOT NULL DEFAULT 0, lost INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, friend)) WITHOUT ROWID
-- gone: CREATE TABLE closeness (player INTEGER NOT NULL, friend INTEGER NOT NULL, points INTEGER NOT NULL, level INTEGER NOT NULL, last_day INTEGER NOT NULL, gifts INTEGER NOT NULL, games INTEGER NOT NULL, game_day INTEGER NOT NULL, talks INTEGER NOT NULL, talk_day INTEGER NOT NULL, gift_rest INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, friend)) WITHOUT ROWID

-- 62 stopped accounts that are overdue
CREATE TABLE stopped_accounts (player INTEGER PRIMARY KEY, time INTEGER NOT NULL, overdue_since INTEGER)
-- gone: CREATE TABLE stopped_accounts (player INTEGER PRIMARY KEY, time INTEGER NOT NULL)

-- 63 lines that were said
CREATE TABLE said_lines (number INTEGER PRIMARY KEY, line TEXT NOT NULL UNIQUE, time INTEGER NOT NULL)

-- 64 what was worn until it ended
CREATE TABLE ended_looks (player INTEGER NOT NULL, kind INTEGER NOT NULL, id INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, kind)) WITHOUT ROWID

-- 64 who has moved down last
CREATE TABLE fallen_players (player INTEGER PRIMARY KEY, week INTEGER NOT NULL, league INTEGER NOT NULL)

