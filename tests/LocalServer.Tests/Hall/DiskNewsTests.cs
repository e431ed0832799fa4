using GameHall;

namespace Vorna.LocalServer.Tests;

public sealed class DiskNewsTests : TwoPlayersTests
{
    [Fact]
    public async Task Everybody_in_the_hall_hears_that_the_disk_is_full()
    {
        Assert.Throws<DiskFullException>(() => host.Play((Database database) =>
        {
            database.Execute($"PRAGMA max_page_count = 1");
            database.Execute($"UPDATE players SET name = {new string('x', 100_000)}");
        }));
        Assert.Contains("disk is full", (await ann.Next<CustomToastResponse>()).customToast);
        Assert.Contains("disk is full", (await ben.Next<CustomToastResponse>()).customToast);
    }
}
