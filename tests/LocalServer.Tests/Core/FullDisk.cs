namespace Vorna.LocalServer.Tests;

static class FullDisk
{
    /// <summary>No page can be added any more, and those that are there fill up.</summary>
    public static void Fill(Database database, Purse purse, int player) =>
        Fill(database, number => purse.Give(player, $"{number * 7919 % 10007}", Reason.Welcome, Amount.Diamonds(1)));

    public static void Fill(Database database, Action<int> write)
    {
        database.Execute($"PRAGMA max_page_count = 1");
        for (var (failures, number) = (0, 0); failures < 100; number++)
        {
            try
            {
                write(number);
                failures = 0;
            }
            catch (DiskFullException)
            {
                failures++;
            }
        }
    }

    public static void MakeRoom(Database database) => database.Execute($"PRAGMA max_page_count = 100000");
}
