namespace Web;

public partial class RespLotteryWeekly
{
    /// <summary>Runs when the reward was collected.</summary>
    public Action? triggerReceive;
}
