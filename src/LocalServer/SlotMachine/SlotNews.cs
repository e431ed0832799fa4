using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Slots;

/// <summary>Who sits at the slot machine now, and what they hear of the others' luck.</summary>
[Service]
sealed class SlotNews(RoomConnections lines)
{
    const int Remembered = 30;

    readonly Dictionary<int, Visit> visits = [];
    readonly Queue<SlotGameRewardMessage> told = [];

    public sealed record Visit(Connection Line)
    {
        /// <summary>The answer to the last spin, for whoever loses his line before he has it.</summary>
        public StartSlotGameRes? Last { get; set; }
    }

    public IReadOnlyCollection<SlotGameRewardMessage> Told => told;

    public bool IsAnybodyThere => visits.Values.Any(static visit => !visit.Line.Closed.IsCancellationRequested);

    public IEnumerable<int> People => visits.Keys;

    public Visit? Find(int player) => visits.GetValueOrDefault(player);

    public void Enter(Connection line, StartSlotGameRes? last) => visits[line.PlayerId] = new(line) { Last = last };

    public void Leave(int player) => visits.Remove(player);

    /// <param name="winner">Doesn't hear of it: he sees it when his reels stop.</param>
    public void Tell(SlotGameRewardMessage message, int winner = 0)
    {
        if (told.Count == Remembered)
            told.Dequeue();
        told.Enqueue(message);
        foreach (var player in visits.Keys.Where(player => player != winner))
            lines.Send(player, Pck.RECREATIONSlotNotifyRewardMsg, new NotifySlotGameRewardMessage { Message = message });
    }

    public void Send(Pck command, object notice)
    {
        foreach (var player in visits.Keys)
            lines.Send(player, command, notice);
    }
}
