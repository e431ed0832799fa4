using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>Packs of helpers for bingo, and which of the player's helpers are new.</summary>
public sealed class BingoMatchData
{
    /// <summary>The kind of reward that is a helper.</summary>
    public const int Helper = 3;

    const int Film = 3, FirstProp = 5, LastProp = 10, OldNumbers = 10_000;

    /// <summary>The helpers in the order of their list: star, shortcut, and one to three marks.</summary>
    public static readonly int[] Rows = [8, 9, 5, 6, 7];

    const string NewHelpers = "BingoMyPropRedDotStatus";

    /// <summary>Something of the player's own helpers was told anew.</summary>
    public bool m_showAddPropNum;

    /// <summary>The player has been asked whether he wants to learn the game.</summary>
    public bool m_isInGuide;

    /// <summary>He has learned it, or won it without.</summary>
    public static bool KnowsBingo => TutorialController.Inst.IsTutorialFinish(TutorialEnum.FirstBingo) || PlayerData.Inst.bingoWins.win > 0;

    /// <summary>What was in the pack that was bought with money last.</summary>
    public List<GiftPackDetailConfigModel> m_giftRewards = [];

    public List<GiftPackInfoModel> allPropsList { get; private set; } = [];

    public void SetMybingoGift(List<GiftPackInfoModel> packs)
    {
        allPropsList = packs;
        if (GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI)
            allPropsList.RemoveAll(static pack => pack.spentType == Film);
    }

    /// <summary>The tab of the helpers that was open last: 0 to get some, 1 for one's own.</summary>
    public int HelpersTab { get; set; } = 1;

    /// <summary>Whether a free pack waits.</summary>
    public bool GetBingoBuyGiftRedDotStatus => allPropsList.Exists(static pack => pack is { spentType: 0, canBuy: true });

    /// <summary>Whether helpers have come that the player hasn't looked at.</summary>
    public bool GetBingoMyPropRedDotStatus => Stored(NewHelpers) == 1;

    public void SetBingoMyPropRedDotStatus(bool hasNew) => PlayerPrefsUtil.SetIntWithID(NewHelpers, hasNew ? 1 : 0, "_");

    public void SetCanBuyData(int id, bool canBuy) => Change(id, pack => pack.canBuy = canBuy);

    public void SetAdReceiveNumData(int id, int num) => Change(id, pack => pack.receiveNum = num);

    void Change(int id, Action<GiftPackInfoModel> change)
    {
        foreach (var pack in allPropsList.Where(pack => pack.id == id))
            change(pack);
    }

    sealed record Title(int LanguageId, string Name);

    public static string GetTitle(string? title) =>
        Utils.JDeserializeObject<List<Title>>(title)?.Find(static name => name.LanguageId == LanguageManager.Inst.LangID)?.Name ?? "";

    public static void OnLoginRequestInfo()
    {
        BingoLogic.Inst.RequestBingoProp();
        BingoMatchLogic.Inst.SendBuyGift();
    }

    // New helpers

    static string KeyOf(int row) => string.Create(CultureInfo.InvariantCulture, $"BingoProp_{row}");

    /// <summary>What was once kept for everybody on this computer goes to whoever plays first.</summary>
    static int Stored(string key)
    {
        var own = PlayerPrefsUtil.GetIntWithID(key, PlayerPrefs.GetInt(key), "_");
        if (PlayerPrefs.HasKey(key))
        {
            PlayerPrefsUtil.SetIntWithID(key, own, "_");
            PlayerPrefs.DeleteKey(key);
        }
        return own;
    }

    /// <summary>How many have come since the player looked at his helpers.</summary>
    public static int NewIn(int row) => Stored(KeyOf(row));

    public static void ForgetNew()
    {
        foreach (var row in Enumerable.Range(0, Rows.Length))
            PlayerPrefsUtil.SetIntWithID(KeyOf(row), 0, "_");
    }

    /// <summary>Counts what the player has got. Whatever is no helper is left out.</summary>
    public void SetMyPropNumInfo(IReadOnlyList<int> types, IReadOnlyList<int> values)
    {
        if (!types.Any(static type => type % OldNumbers is >= FirstProp and <= LastProp))
            return;
        m_showAddPropNum = false;
        foreach (var (type, value) in types.Zip(values))
            if (Array.IndexOf(Rows, type % OldNumbers) is >= 0 and var row)
                PlayerPrefsUtil.SetIntWithID(KeyOf(row), NewIn(row) + value, "_");
        SetBingoMyPropRedDotStatus(true);
    }
}
