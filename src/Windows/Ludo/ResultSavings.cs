using System.Globalization;
using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the game has put into the piggy bank, and the energy that it has brought for the journey: each bar fills from where it stood before the game.</summary>
public sealed class ResultSavings : Component
{
    const float Delay = 2.4f, BarDelay = 1, BarTime = 1;

    [Bind("btn_piggy")] readonly Node piggy = null!;
    [Bind("piggy_progress/bar")] readonly Image piggyBar = null!;
    [Bind("piggy_progress/text")] readonly Text piggyText = null!;
    [Bind("btn_travel")] readonly Node travel = null!;
    [Bind] readonly Node travel_progress = null!;
    [Bind("travel_progress/bar")] readonly Image travelBar = null!;
    [Bind("travel_progress/text")] readonly Text travelText = null!;
    [Bind("travel_progress/vfx_full")] readonly Node travelFull = null!;

    /// <summary>For whoever has never travelled.</summary>
    [Bind] readonly Node node_go = null!;

    [Bind] readonly Node vfx_add = null!;
    [Bind("vfx_add/Text")] readonly Text addText = null!;

    /// <summary>What the server says nothing of is not there.</summary>
    public void Show(CoinBox? box, Common.GameTFPower? power)
    {
        Node.SetActive(box != null || power != null);
        ShowPiggyBank(box);
        ShowTravel(power);
    }

    void ShowPiggyBank(CoinBox? box)
    {
        piggy.SetActive(box != null);
        if (box == null)
            return;
        PiggyBankLogic.Inst.UpdatePiggyBank(box.limitNum, box.currentNum, box.addNum);
        Count(piggy, piggyBar, piggyText, box.beforeNum, box.currentNum, box.limitNum);
    }

    void ShowTravel(Common.GameTFPower? power)
    {
        travel.SetActive(power != null);
        if (power == null)
            return;
        vfx_add.SetActive(false);
        travelFull.SetActive(false);
        travel_progress.SetActive(power.maxPower > 0);
        node_go.SetActive(power.maxPower == 0);
        if (power.maxPower == 0)
            return;
        addText.Content = $"+{power.addPower}";
        Count(travel, travelBar, travelText, power.curPower - power.addPower, power.curPower, power.maxPower);
        if (power.addPower != 0)
            Tweens.Delay(Delay, () => Appear(vfx_add)).On(travel);
        if (power.curPower >= power.maxPower)
            Tweens.Delay(Delay + (power.addPower == 0 ? 0 : BarDelay + BarTime), () => travelFull.SetActive(true)).On(travel);
    }

    static void Appear(Node node)
    {
        node.SetActive(true);
        node.Scale = new Vector2(0.2f);
        node.ScaleTo(1, 0.3f).With(Eases.OutBack);
    }

    static void Count(Node owner, Image bar, Text text, int before, int now, int most)
    {
        owner.KillTweens();
        Write(before);
        if (now != before)
            Tweens.Value(before, now, BarTime, Write).After(Delay + BarDelay).On(owner).Then(() => Write(now));

        void Write(float value)
        {
            bar.FillAmount = most > 0 ? Math.Clamp(value / most, 0, 1) : 0;
            text.Content = string.Create(CultureInfo.InvariantCulture, $"{(int)value:N0}/{most:N0}");
        }
    }
}
