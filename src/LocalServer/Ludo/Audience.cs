using ChessGame;
using Common;

namespace Vorna.LocalServer.Ludo;

/// <summary>Now and then a computer player looks on at a game of people for a while. He cheers at great moments, and throws something nice when he is delighted.</summary>
sealed class Audience(LudoTables tables, ComputerPlayers computers, PlayerCards cards, GoodsCatalogue goods, Tact tact, Happenings happenings, ServerClock clock)
{
    const double Comes = 0.6, Cheers = 0.4, IsDelighted = 0.2;

    static readonly string[] cheers = ["Nice Move", "Oh my God", "Good game", "icon_emoji_love", "icon_emoji_laugh", "icon_emoji_wow"];

    [Hears]
    void Hear(TableOpened opened)
    {
        if (Random.Shared.NextDouble() < Comes)
            Later(25, 70, () => LookOn(opened.Table));
    }

    void LookOn(LudoTable table)
    {
        var free = computers.All().Where(player => !tables.SeatsComputer(player.Id) && tables.TableOf(player.Id) == null && !computers.HasGuests(player.Id)
            && !table.People.Any(person => table.HasBlocked(person, player.Id))).ToArray();
        var watched = table.People.FirstOrDefault(table.IsSeated);
        if (table.IsOver || table.Request.Mode is TableMode.Private || !table.Request.CanBeWatched || free.Length == 0 || watched == 0)
            return;
        var guest = Random.Shared.GetItems(free, 1)[0].Id;
        if (tables.Watch(table, cards.AtTable(guest)!, watched, WatchGameType.Friend) == null)
            return;
        happenings.Tell(new CalledToTable(guest));
        table.Enter(guest, message => See(table, guest, message));
        Later(40, 120, () => tables.Leave(guest));
    }

    void See(LudoTable table, int guest, object message)
    {
        if (message is not GridEventResponse { Event: ChessEvent.Fight or ChessEvent.Win } moment || Random.Shared.NextDouble() > Cheers)
            return;
        Later(1, 3, () =>
        {
            if (table.IsOver || tables.TableOf(guest) != table || table.People.Any(tact.IsNeeded))
                return;
            var presents = goods.Of(GoodsKind.Throws).Where(gift => gift is { Coins: > 0 } && gift.Config?["rude"] == null).ToArray();
            if (presents.Length > 0 && Random.Shared.NextDouble() < IsDelighted)
                table.Throw(guest, presents[0], [moment.Idx]);
            else
                table.Say(guest, Random.Shared.GetItems(cheers, 1)[0], 0);
        });
    }

    void Later(int least, int most, Action act) => clock.After(TimeSpan.FromSeconds(Random.Shared.Next(least, most)), act);
}
