using Vorna.Engine;

namespace SlotMachine;

/// <summary>Below the reels stands what was won, or a wish for luck. Bulbs and coins go with it.</summary>
public sealed class SlotMachineWin : SlotMachinePart
{
    const float CoinTime = 1.233f;

    [Bind("win")] readonly Node goWin = null!;
    [Bind("goodLuck")] readonly Node goGoodLuck = null!;
    [Bind] readonly Text txtReward = null!;
    [Bind("bulbs")] readonly Animator aniRewardLight = null!;
    [Bind] readonly Particles spineNormalWin = null!;
    [Bind] readonly Particles spineCoinAppear = null!;

    public void SetRewardNum(long goldNum) => txtReward.Content = Number(goldNum);

    public void ShowRewardWin() => ShowFace(true);

    public void ShowGoodLuck() => ShowFace(false);

    void ShowFace(bool isWin)
    {
        goWin.SetActive(isWin);
        goGoodLuck.SetActive(!isWin);
    }

    public void ShowRewardLight(bool flag)
    {
        aniRewardLight.SetBool("Blink", flag);
        if (flag)
            spineNormalWin.Play();
    }

    public void HideSpineNormalWin() => spineNormalWin.Stop();

    public void ShowCoinAppear()
    {
        spineCoinAppear.Play();
        After(CoinTime, spineCoinAppear.Stop);
    }
}
