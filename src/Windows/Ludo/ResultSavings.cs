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
    [Bind] readonly Node pig = null!;
    [Bind("piggy_progress/bar")] readonly Image piggyBar = null!;
    [Bind("piggy_progress/text")] readonly Text piggyText = null!;
    [Bind("piggy_progress/full")] readonly Node piggyFull = null!;
    [Bind("btn_travel")] readonly Node travel = null!;
    [Bind] readonly Node travel_progress = null!;
    [Bind("travel_progress/bar")] readonly Image travelBar = null!;
    [Bind("travel_progress/text")] readonly Text travelText = null!;
    [Bind("travel_progress/full")] readonly Node travelFull = null!;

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
        Count(piggy, piggyBar, piggyText, piggyFull, box.beforeNum, box.currentNum, box.limitNum);
        if (box.currentNum != box.beforeNum)
            Tweens.Delay(Delay, () => pig.ScaleTo(new Vector2(1.12f, 0.9f), 0.12f).Then(() => pig.ScaleTo(1, 0.3f).With(Eases.OutBack))).On(piggy);
    }

    void ShowTravel(Common.GameTFPower? power)
    {
        travel.SetActive(power != null);
        if (power == null)
            return;
        vfx_add.SetActive(false);
        travel_progress.SetActive(power.maxPower > 0);
        node_go.SetActive(power.maxPower == 0);
        if (power.maxPower == 0)
            return;
        VornaTravelData.AreGamesSpent = power.curPower >= power.maxPower;
        addText.Content = $"+{power.addPower}";
        Count(travel, travelBar, travelText, travelFull, power.curPower - power.addPower, power.curPower, power.maxPower);
        if (power.addPower != 0)
            Tweens.Delay(Delay, () => Appear(vfx_add)).On(travel);
    }

    static void Appear(Node node)
    {
        node.SetActive(true);
        node.Scale = new Vector2(0.2f);
        node.ScaleTo(1, 0.3f).With(Eases.OutBack);
    }

    /// <param name="full">Lights up once the bar is seen to be full.</param>
    static void Count(Node owner, Image bar, Text text, Node full, int before, int now, int most)
    {
        owner.KillTweens();
        full.SetActive(false);
        Write(before);
        if (now != before)
            Tweens.Value(before, now, BarTime, Write).After(Delay + BarDelay).On(owner).Then(() => Write(now));
        if (most > 0 && now >= most)
            Tweens.Delay(Delay + (now == before ? 0 : BarDelay + BarTime), () => full.SetActive(true)).On(owner);

        void Write(float value)
        {
            bar.FillAmount = most > 0 ? Math.Clamp(value / most, 0, 1) : 0;
            text.Content = string.Create(CultureInfo.InvariantCulture, $"{(int)value:N0}/{most:N0}");
        }
    }
}
