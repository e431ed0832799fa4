using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The dice of the four seats, by seat. Calls for a seat that doesn't exist do nothing.</summary>
public sealed class DiceManager : BaseBehaviour
{
    /// <summary>The dice of the house.</summary>
    public const int DefaultSkin = 10000;

    static readonly AppStatic<DiceManager?> inst = new(() => null);

    [Bind] Dice[] m_diceCtrls = [];

    public static DiceManager? Inst => inst.Value.Alive();

    protected override void OnCreated() => inst.Value = this;

    protected override void OnDestroyed()
    {
        if (inst.Value == this)
            inst.Value = null;
    }

    protected override void OnEnabled()
    {
        Hear<int, bool>(EventEnum.UpdatePelmarAutoStatus, UpdateAutoStatus);
        Hear<int, int>(EventEnum.UpdateGolden, UpdateDiceStyle);
        Hear<int>(EventEnum.PelmarGoldenDicePlayed, OnGoldenDicePlayed);
        Hear<int, int>(EventEnum.SetDiceSkin, SetDiceSkin);
    }

    public bool IsValidSit(int sitId) => sitId >= 0 && sitId < m_diceCtrls.Length;

    public Dice? GetDice(int sitId) => IsValidSit(sitId) ? m_diceCtrls[sitId] : null;

    public void SetDiceInfo(int sitId, int playerId, int? skinId, bool isMyself)
    {
        GetDice(sitId)?.SetDiceInfo(sitId, playerId, isMyself);
        SetDiceSkin(sitId, skinId is > 0 ? skinId.Value : 0);
    }

    public void SetDiceSkin(int sitId, int skinId) => GetDice(sitId)?.SetDiceAsset(skinId);

    public void ActiveDice(int sitId) => GetDice(sitId)?.ActiveDice();

    public void DisActiveDice(int sitId) => GetDice(sitId)?.DisactiveDice();

    public void DisInteractable(int sitId) => GetDice(sitId)?.DisInteractable();

    public void UpdateAutoStatus(int sitId, bool isAuto)
    {
        if (isAuto)
            DisInteractable(sitId);
    }

    public void RotateToDiceNet(int sitId, int id, int num1, int num2) => GetDice(sitId)?.OnDiceResult(id, num1, num2);

    public void FinishDiceNum(int sitId, int index) => GetDice(sitId)?.FinishDiceNum(index);

    public void RevertDiceNums(List<DiceInfo> diceNums, int sitId) => GetDice(sitId)?.RestoreDiceNum(diceNums);

    public void SetWinStatus(int sitId, int winIndex)
    {
        if (winIndex > 0)
            FadeAway(sitId);
    }

    public void FadeAway(int sitId) => GetDice(sitId)?.FadeAway();

    public void HideDice(int sitId) => GetDice(sitId)?.HideDice();

    public void HideAllDices()
    {
        foreach (var dice in m_diceCtrls)
            dice.HideDice();
    }

    public void SetArrowStatus(int sitId, bool showArrow) => GetDice(sitId)?.SetArrowStatus(showArrow);

    public void ShowAddDice(int sitId, int num) => GetDice(sitId)?.ShowReward(num);

    public void DisactiveReward(int sitId) => GetDice(sitId)?.DisactiveReward();

    public void UpdateDiceStyle(int sitId, int num) => GetDice(sitId)?.UpdateDiceStyle(num > 0);

    void OnGoldenDicePlayed(int sitId) => UpdateDiceStyle(sitId, 1);
}
