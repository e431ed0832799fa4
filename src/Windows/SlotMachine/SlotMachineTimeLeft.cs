using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>How long the machine stays open.</summary>
public sealed class SlotMachineTimeLeft : SlotMachinePart
{
    [Bind] readonly Text txtRemainTime = null!;

    protected override void OnEnabled() => EachSecond(ShowRemainTime);

    public void ShowRemainTime() => txtRemainTime.Content = EndDurationStr(Data.EndTimeSpan - TimeHelper.ServerSeconds);

    static string EndDurationStr(long value)
    {
        var left = TimeSpan.FromSeconds(Math.Max(0, value));
        var (days, hours, minutes) = (left.Days, left.Hours, left.Minutes);
        var label = Say("ids_ui_slot_machine_remain_time");
        return days < 1
            ? $"{label} {Part(hours, "hr", "hrs")} {Part(minutes, "n_min", "n_mins")}"
            : $"{label} {Whole(days)} {Part(hours, "hr", "hrs")}";

        static string Part(int count, string one, string many) => $"{Bright($"{count}")}{Say(count > 1 ? many : one)}";
    }

    /// <summary>Not every language has a number for one day, or for two.</summary>
    static string Whole(int days)
    {
        var (words, number) = (TimeHelper.Days(days, ""), days.ToString(CultureInfo.InvariantCulture));
        return words.Contains(number) ? words.Replace(number, Bright(number)) : Bright(words);
    }

    static string Bright(string words) => $"<color=#FFE07A>{words}</color>";
}
