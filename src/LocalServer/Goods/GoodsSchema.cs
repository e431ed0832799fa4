namespace Vorna.LocalServer;

static class GoodsSchema
{
    [SchemaStep(1, "balances and frames")]
    static void CreateFirst(Database database) => database.Execute($"""
        CREATE TABLE IF NOT EXISTS balance_changes (
            player INTEGER NOT NULL, key TEXT NOT NULL, coins INTEGER NOT NULL, diamonds INTEGER NOT NULL, time INTEGER NOT NULL,
            PRIMARY KEY (player, key)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS frames (
            player INTEGER NOT NULL, frame INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, frame)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS worn_frames (player INTEGER PRIMARY KEY, frame INTEGER NOT NULL);
        """);

    [SchemaStep(2, "goods")]
    static void CreateGoods(Database database) => database.Execute($"""
        CREATE TABLE goods (
            player INTEGER NOT NULL, kind INTEGER NOT NULL, id INTEGER NOT NULL, count INTEGER NOT NULL CHECK (count > 0),
            since INTEGER NOT NULL, until INTEGER, PRIMARY KEY (player, kind, id)) WITHOUT ROWID;
        CREATE INDEX goods_with_end ON goods (until) WHERE until IS NOT NULL;
        CREATE TABLE goods_changes (
            number INTEGER PRIMARY KEY, player INTEGER NOT NULL, key TEXT NOT NULL, reason INTEGER NOT NULL, kind INTEGER NOT NULL,
            id INTEGER NOT NULL, count INTEGER NOT NULL, left INTEGER NOT NULL, time INTEGER NOT NULL, UNIQUE (player, key, kind, id));
        CREATE INDEX goods_records ON goods_changes (player, kind, number);
        CREATE TABLE worn (player INTEGER NOT NULL, kind INTEGER NOT NULL, id INTEGER NOT NULL, PRIMARY KEY (player, kind)) WITHOUT ROWID;
        """);

    /// <summary>Balances and frames had tables of their own, and of a balance's beginning there was no record.</summary>
    [SchemaStep(3, "goods of before")]
    static void TakeOver(Database database)
    {
        const int coins = (int)GoodsKind.Coins, diamonds = (int)GoodsKind.Diamonds, frames = (int)GoodsKind.Frames;
        database.Execute($"""
            CREATE TEMP TABLE changes_before AS
                SELECT player, key, {coins} AS kind, 0 AS id, coins AS count, time FROM balance_changes WHERE coins <> 0
                UNION ALL SELECT player, key, {diamonds}, 0, diamonds, time FROM balance_changes WHERE diamonds <> 0
                UNION ALL SELECT player, 'frame ' || frame, {frames}, frame, 1, time FROM frames;
            INSERT INTO changes_before
                SELECT players.id, 'welcome', {coins}, 0, coins - (SELECT coalesce(sum(count), 0) FROM changes_before WHERE player = players.id AND kind = {coins}), registered FROM players
                UNION ALL SELECT players.id, 'welcome', {diamonds}, 0, diamonds - (SELECT coalesce(sum(count), 0) FROM changes_before WHERE player = players.id AND kind = {diamonds}), registered FROM players;
            INSERT INTO goods_changes (player, key, reason, kind, id, count, left, time)
                SELECT player, key,
                    CASE WHEN key = 'welcome' THEN {Reason.Welcome} WHEN key LIKE 'frame %' THEN {Reason.Bought} WHEN key LIKE 'free coins %' THEN {Reason.FreeCoins}
                        WHEN key LIKE '% stake' THEN {Reason.TableStake} WHEN key LIKE '% stake back' THEN {Reason.StakeBack}
                        WHEN key LIKE '% prize' THEN {Reason.TablePrize} ELSE {Reason.Undo} END,
                    kind, id, count, sum(count) OVER (PARTITION BY player, kind, id ORDER BY time, key <> 'welcome', key DESC ROWS UNBOUNDED PRECEDING), time
                FROM changes_before WHERE count <> 0 ORDER BY time, key <> 'welcome', key DESC;
            DROP TABLE changes_before;

            INSERT INTO goods SELECT id, {coins}, 0, coins, registered, NULL FROM players WHERE coins > 0;
            INSERT INTO goods SELECT id, {diamonds}, 0, diamonds, registered, NULL FROM players WHERE diamonds > 0;
            INSERT INTO goods SELECT player, {frames}, frame, 1, time, NULL FROM frames;
            INSERT INTO worn SELECT player, {frames}, frame FROM worn_frames;
            DROP TABLE balance_changes;
            DROP TABLE frames;
            DROP TABLE worn_frames;
            ALTER TABLE players DROP COLUMN coins;
            ALTER TABLE players DROP COLUMN diamonds;
            """);
    }
}
