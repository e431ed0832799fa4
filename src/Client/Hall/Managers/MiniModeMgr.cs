using ChessGame;
using Vorna;
using VornaSwagger;

namespace Game.Hall;

/// <summary>The one door to several small features, each of which can be missing.</summary>
public sealed class MiniModeMgr
{
    MatchReward? _match;
    AutoPlayAgain? _auto;
    RegisterUserGroupGuide? _guide;
    VersionUpdate? _verUpdata;
    GameQuickPhrases? _quick;
    UserSilenced? _silenced;

    /// <summary>The super-star ranking opens with its effect.</summary>
    public bool OpenByEffect { get; set; }

    public void Init()
    {
        (_guide ??= new RegisterUserGroupGuide()).Init();
        (_auto ??= new AutoPlayAgain()).Init();
        (_match ??= new MatchReward()).Init();
        (_verUpdata ??= new VersionUpdate()).Init();
        (_quick ??= new GameQuickPhrases()).Init();
        (_silenced ??= new UserSilenced()).Init();
    }

    public void Uninit()
    {
        _guide?.UnInit();
        _auto?.UnInit();
        _match?.UnInit();
        _verUpdata?.UnInit();
        _quick?.UnInit();
        _silenced?.UnInit();
    }

    // Guides of new players

    public void OpenTaskGuide() => _guide?.OpenTaskGuide();

    public void OpenSupernovaGuide() => _guide?.OpenSupernovaGuide();

    public bool IsShowSupernovaGuide() => _guide?.IsShowSupernovaGuide() ?? false;

    // Playing again

    public int GetCountTime() => _auto?.GetCountTime() ?? 0;

    public void CheckAutoPlayAgain() => _auto?.CheckAutoPlayAgain();

    // What a match pays

    public void UpdateLevelLudoData() => _match?.UpdateLevelLudoData();

    public List<SkinChestWeightModel>? GetSkinChest(int gameID, int degree, bool vip) => (GameID)gameID switch
    {
        GameID.BINGO => vip ? _match?.GetBingoVipChest(degree) : _match?.GetBingoNormalChest(degree),
        GameID.LUDO => _match?.GetSkinChest(degree),
        _ => null,
    };

    /// <summary>The coins of each place, for a number of players (in bingo: of cards) and a stake.</summary>
    public List<long>? GetCoins(int gameID, long pay, int num, bool vip) => (GameID)gameID switch
    {
        GameID.BINGO => (vip ? _match?.GetBingoVipCoins(num) : _match?.GetBingoNormalCoins(num))?.ConvertAll(percent => percent * pay / 100),
        GameID.LUDO => [.. GameData.Inst.GetRankInfo(num, num * pay).Where(coins => coins >= 1)],
        _ => null,
    };

    // Versions

    public void CheckVersionUpdateTip() => _verUpdata?.CheckVersionUpdateTip();

    public string? GetPopUpUrl() => _verUpdata?.GetPopUpUrl();

    // Chat

    public Dictionary<QuickPhrasesType, List<int>>? GetEventEatQuickPhrases(bool winner) => _quick?.GetEventEatQuickPhrases(winner);

    public Dictionary<QuickPhrasesType, List<int>>? GetEventEndQuickPhrases(bool winner) => _quick?.GetEventEndQuickPhrases(winner);

    /// <summary>Answers whether the player is muted, and with what words.</summary>
    public void CheckUserSilenced(Action<bool, string?> callback) => _silenced?.CheckUserSilenced(callback);
}
