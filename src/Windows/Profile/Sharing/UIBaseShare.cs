using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A picture that tells friends elsewhere what the player has done: who he is, and below his deed.</summary>
public abstract class UIBaseShare : Component
{
    const int LongestName = 16;

    /// <summary>Up to the words beside it.</summary>
    const float NameRoom = 460;

    [Bind] readonly ShareType m_shareType;
    [Bind("card/m_bg")] readonly Image m_bg = null!;
    [Bind("card/head")] readonly HeadInfo head = null!;
    [Bind("card/m_txtName")] readonly EmojiText.EmojiText m_txtName = null!;
    [Bind("card/m_txtPlayerId")] readonly Text m_txtPlayerId = null!;

    public virtual void Init()
    {
        if (GameData.Inst.ShareConfigs?.Find(config => config.shareId == (int)m_shareType) is { imageUrl.Length: > 0 } config)
            m_bg.LoadUrl(config.imageUrl);
        head.ShowMe();
        m_txtName.OptimizeName(PlayerData.Inst.name, LongestName, maxWidth: NameRoom);
        m_txtPlayerId.Content = $"ID {PlayerData.Inst.m_prettyID}";
    }
}

public sealed class UILevelUpShare : UIBaseShare
{
    [Bind] readonly Text m_txtGold = null!;

    public override void Init()
    {
        base.Init();
        m_txtGold.Content = PlayerData.Inst.level.ToString(CultureInfo.InvariantCulture);
    }
}

public sealed class UIWinShare : UIBaseShare
{
    [Bind] readonly Node m_gold = null!;
    [Bind("m_gold/m_txtGold")] readonly Text m_txtGold = null!;

    public override void Init()
    {
        base.Init();
        m_gold.SetActive(PlayerData.Inst.LastWinMoney > 0);
        m_txtGold.Content = $"+{PlayerData.Inst.LastWinMoney:N0}";
    }
}

/// <summary>The player's place in a ranking, and what brought him there.</summary>
public abstract class RankShare(bool isWhole) : UIBaseShare
{
    [Bind] readonly ShareRankType shareRankType;
    [Bind] readonly Text m_txtRank = null!;
    [Bind] readonly Text m_txtGold = null!;

    public override void Init()
    {
        base.Init();
        var mine = new MySelfRnakInfo(shareRankType);
        m_txtRank.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("share_place"), mine.MyRank);
        m_txtGold.Content = isWhole ? mine.winGold.ToString("N0", CultureInfo.CurrentCulture) : KestroHelper.OptimizeMoney(mine.winGold);
    }
}

public sealed class UIRankShare() : RankShare(true);

public sealed class UIGlobalShare() : RankShare(false);

public sealed class UIAmusementShare() : RankShare(false);

public sealed class UILeagueShare() : RankShare(true)
{
    [Bind] readonly LeagueAllWidget league = null!;
    [Bind] readonly Image cup = null!;

    public override void Init()
    {
        base.Init();
        cup.Sprite = Pictures.Load($"Textures/Look/cup-{UILeague.LeagueOf(PlayerData.Inst.seId)}");
        league.RefreshLeague(PlayerData.Inst.seId, PlayerData.Inst.segStar, PlayerData.Inst.level);
    }
}
