using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The card of the table: its rules and what can be won. It shows itself at the start, where nothing is played, and leaves by itself.</summary>
public sealed class UILDRoomInfo : PanelUIBase
{
    const float ShownTime = 5, UnderButtons = 116;

    [Bind("Type/Text")] readonly Text m_txtType = null!;
    [Bind("Infos/Rank")] readonly Node m_rank = null!;
    [Bind("Rank/Num")] readonly Text m_txtRank = null!;
    [Bind("Infos/Rank1")] readonly Node m_rank2 = null!;
    [Bind("Rank1/Num")] readonly Text m_txtRank2 = null!;
    [Bind("Panel/Team")] readonly Node m_team = null!;
    [Bind("Panel/NewTeamRule")] readonly Node newTeamRuleInfo = null!;
    [Bind("Panel/Vip")] readonly Node m_info = null!;
    [Bind] readonly Image m_undo = null!;
    [Bind] readonly Image m_block = null!;

    long lastRoomId;

    static LDRoomInfo Room => LDGameManager.Inst.RoomInfo;

    public static string NameOf(RoomType type) => LocalizationManager.GetLocalizationData(type switch
    {
        RoomType.Master => "match_spanish",
        RoomType.Quick => "match_quick",
        RoomType.Prop => "match_magic",
        RoomType.Gank => "match_gank",
        _ => "match_classic",
    });

    /// <summary>Whoever asks for it has all of its time, also when it was about to go.</summary>
    public override void Display()
    {
        base.Display();
        After(ShownTime, CloseUIForm);
    }

    protected override void RemoveEvents() => EventManager.Invoke(EventEnum.NewFuncTip);

    /// <summary>The card leaves by itself; the back key belongs to the table.</summary>
    public override bool GoBack() => false;

    /// <summary>Those who look on write where players have their buttons, so their card hangs from the ones above the board.</summary>
    protected override void InitComponent()
    {
        if (!LDGameManager.Inst.IsWatching)
            return;
        m_panel.AnchorMin = m_panel.AnchorMax = m_panel.Pivot = new(0.5f, 1);
        m_panel.AnchoredPosition = new(0, -UnderButtons);
    }

    protected override void UpdateInfo()
    {
        if (Room.roomId == lastRoomId && lastRoomId != 0)
            return;
        lastRoomId = Room.roomId;
        var isPrivate = Room.gameMode == LDRoomInfo.PrivateMode;
        m_txtType.Content = NameOf(Room.roomType);
        m_info.SetActive(Room.gameMode is LDRoomInfo.VipMode or LDRoomInfo.VipTeamMode);
        ShowRule(m_undo, !Room.IgnoreUndo);
        ShowRule(m_block, !Room.IgnoreBlock);
        m_team.SetActive(!isPrivate && Room.IsTeam);
        newTeamRuleInfo.SetActive(!isPrivate && Room.IsNewTeamRule && Room.roomType != RoomType.Quick);
        ShowPrizes(isPrivate ? [] : GameData.Inst.m_ranks);
    }

    static void ShowRule(Image mark, bool isOn)
    {
        mark.Sprite = Pictures.Load(isOn ? "Textures/Icons/check-bold" : "Textures/Icons/x-bold");
        mark.Color = StyleSheet.Colour(isOn ? "leaf-deep" : "coral-deep");
    }

    void ShowPrizes(List<long> prizes)
    {
        const int Everybody = 4;
        m_rank.SetActive(prizes.Count > 0);
        m_rank2.SetActive(prizes.Count > 1 && Room.playerNum == Everybody && !Room.IsTeam);
        m_txtRank.Content = prizes.Count > 0 ? RollingMoney.Write(prizes[0]) : "";
        m_txtRank2.Content = prizes.Count > 1 ? RollingMoney.Write(prizes[1]) : "";
    }
}
