using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Slots;

/// <summary>Who sits at the slot machine now, and what they hear of the others' luck.</summary>
[Service]
sealed class SlotNews(RoomLines lines)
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

    public void Tell(SlotGameRewardMessage message)
    {
        if (told.Count == Remembered)
            told.Dequeue();
        told.Enqueue(message);
        Send(Pck.RECREATIONSlotNotifyRewardMsg, new NotifySlotGameRewardMessage { Message = message });
    }

    public void Send(Pck command, object notice)
    {
        foreach (var player in visits.Keys)
            lines.Send(player, command, notice);
    }
}
