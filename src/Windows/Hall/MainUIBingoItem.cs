using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The page with the mini games. Two of them are open only for some days, which the server tells.</summary>
public sealed class MainUIBingoItem : BaseBehaviour
{
    const int SlotMachine = 2028, PokerParty = 2029;

    [Bind] readonly Button m_bingo = null!;
    [Bind] readonly Button m_synthesisFruits = null!;
    [Bind] readonly Button m_blockEliminate = null!;
    [Bind] readonly Button m_slotMachine = null!;
    [Bind] readonly Button m_pokerParty = null!;
    [Bind] readonly Node m_slotMachineTime = null!;
    [Bind] readonly Node m_pokerPartyTime = null!;

    static List<GameEntranceModel> Entrances => ActivityLogic.Inst.LogicData.listGameEntranceConfig;

    protected override void OnCreated()
    {
        m_bingo.onClick.Add(OnBingo);
        m_synthesisFruits.onClick.Add(() => Open(UIDataMgr.UISyntheticFruits, "fruitmerge", "100539"));
        m_blockEliminate.onClick.Add(() => Open(UIDataMgr.UIBlockElimination, "colorblock", "100530"));
        m_slotMachine.onClick.Add(() => OpenForSomeDays(UIDataMgr.UISlotMachine, SlotMachine, static end => UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, end)));
        m_pokerParty.onClick.Add(() => OpenForSomeDays(UIDataMgr.UIGambling, PokerParty, static _ => GamblingLogic.Inst.StartGame()));
    }

    protected override void OnEnabled()
    {
        Hear<List<GameEntranceModel>>(VornaSwaggerProtocal.GetGameEntranceNew, _ => UpdateGameEntranceNew());
        Hear(EventManager.Inst.languageChanged, _ => UpdateGameEntranceNew());
        UpdateGameEntranceNew();
    }

    static void OnBingo()
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
    }

    public static void OnBingoVip() => HallManager.Inst.OnGameModeDown(GameMode.BINGO_VIP, -1);

    static void Open(UIData game, string page, string button)
    {
        UIManager.Inst.ShowUIForms(game);
        TrackEventManager.TagClick(page, "into_click", button);
    }

    /// <param name="open">Gets when it closes, in seconds.</param>
    static void OpenForSomeDays(UIData game, int type, Action<long> open)
    {
        if (Entrances.Find(entrance => entrance.type == type) is { } entrance && IsOpen(entrance))
            open(entrance.showEndTimeSpan);
        else
            UIManager.Inst.MakeSpecifyToast("ids_toast_activity_expired");
    }

    static bool IsOpen(GameEntranceModel entrance) =>
        entrance.showStartTimeSpan < TimeHelper.ServerSeconds && TimeHelper.ServerSeconds < entrance.showEndTimeSpan;

    void UpdateGameEntranceNew()
    {
        Show(m_slotMachine, m_slotMachineTime, UIDataMgr.UISlotMachine, SlotMachine);
        Show(m_pokerParty, m_pokerPartyTime, UIDataMgr.UIGambling, PokerParty);
    }

    static void Show(Button button, Node days, UIData game, int type)
    {
        var entrance = Entrances.FindLast(entrance => entrance.type == type);
        var isOpen = entrance != null && IsOpen(entrance);
        button.Node.SetActive(isOpen);
        days.SetActive(isOpen);
        if (!isOpen)
            return;
        days.GetComponentInChildren<Text>(true)!.Content =
            TimeHelper.Range(TimeHelper.ToLocalDateTime(entrance!.showStartTimeSpan, second: true), TimeHelper.LastDayBefore(entrance.showEndTimeSpan, second: true));
    }
}
