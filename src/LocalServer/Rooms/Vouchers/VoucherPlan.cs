namespace Vorna.LocalServer;

/// <summary>Which draws there are: assets/Rooms/vouchers.json explains it.</summary>
sealed record VoucherPlan(int Hour, int Countdown, IReadOnlyList<VoucherPlan.Draw> Steps, VoucherPlan.Draw Rollover, VoucherPlan.WeekDraw Week, VoucherPlan.WeekBonus Bonus)
{
    static readonly Draw none = new(0, 1, []);

    static readonly VoucherPlan bare = new(20, 300, [], none, new(0, 1, [], [], new Gift()), new(0, 0));

    public record Draw(int Staked, int Among, IReadOnlyList<int> Tickets);

    public sealed record WeekDraw(int Staked, int Among, IReadOnlyList<int> Tickets, IReadOnlyList<DayOfWeek> Days, Gift Gift) : Draw(Staked, Among, Tickets);

    public sealed record WeekBonus(int Staked, double Percent);

    public static VoucherPlan Read(ServerOptions options) => DataFile.Read<VoucherPlan>(options, "Rooms/vouchers.json") ?? bare;
}
