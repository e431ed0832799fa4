using GameHall;
using Microsoft.Data.Sqlite;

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

    [Fact]
    public async Task Nobody_makes_room_on_his_disk_for_a_program_that_holds_the_database()
    {
        host.Advance(TimeSpan.FromSeconds(10));
        using var other = new SqliteConnection($"Data Source={Path.Combine(folder.Path, "game.db")};Pooling=False");
        other.Open();
        using var holds = other.BeginTransaction();
        ann.Send(new LikesUpdateRequest { likedAccountId = ben.Id });
        Assert.Contains("Another program", (await ann.Next<CustomToastResponse>()).customToast);
        Assert.Contains("try again", (await ann.Next<CustomToastResponse>()).customToast);
    }

    /// <summary>No copy is made any more, so all of the evening would be gone at the next start.</summary>
    [Fact]
    public async Task Everybody_in_the_hall_hears_that_the_disk_has_damaged_the_database()
    {
        await host.Play((Database database) => database.WriteBack());
        using (var file = new FileStream(Path.Combine(folder.Path, "game.db"), FileMode.Open, FileAccess.Write, FileShare.ReadWrite))
        {
            file.Position = file.Length / 3;
            file.Write(Enumerable.Repeat((byte)0x42, (int)file.Length / 3).ToArray());
        }
        host.Play((Database database) => database.Copy());
        host.Advance(TimeSpan.FromSeconds(5));
        Assert.Contains("is damaged", (await ann.Next<SystemMessage>()).Msgs[0].Msgs[0].Msg);
        Assert.Contains("is damaged", (await ben.Next<SystemMessage>()).Msgs[0].Msgs[0].Msg);
    }
}
