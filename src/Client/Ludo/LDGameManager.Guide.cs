using ChessGame;
using Vorna.Engine;

namespace Vorna;

// The scripted first game, which runs without a server, and what is counted for each day.
public sealed partial class LDGameManager
{
    const string GuideGame = "Txts/ludoGuide";

    readonly DailyPlayLudoNumCache dailyPlays = new();

    // The first game

    public static LDLocalInfo LoadGuideGame() => LocalGameText.DeserializeLDGameInfo(AssetLoader.LoadText(GuideGame));

    /// <summary>Opens the board of the first game. Whatever goes wrong, nobody is held up by it.</summary>
    public void GuideGameInit()
    {
        try
        {
            BeginGuideGame(LoadGuideGame());
        }
        catch (Exception x)
        {
            Log.Exception(x, "the first game");
            LeaveGuideGame();
        }
    }

    void BeginGuideGame(LDLocalInfo info)
    {
        isGuide = true;
        var own = PlayerData.Inst;
        info.m_names[0] = own.name;
        (info.m_pColors[0].Idx, FirstPersonId, FocusPlayerId, FocusSitId) = (own.id, own.id, own.id, LDConfig.MyselfSitId);
        (RoomInfo.localNames, RoomInfo.roomType, RoomInfo.playerNum, RoomInfo.TeamInfo) = (info.m_names, info.m_type, info.m_playerNum, null);
        // Nobody gets experience for it.
        RoomInfo.SetGameMode(LDRoomInfo.PrivateMode);
        (FirstPersonArea, GameState) = (ChessMapArea.Red, GameState.Playing);
        CheckAndShowBoard();
        foreach (var (side, name) in info.m_pColors.Zip(info.m_names))
            LocalUserSelectColor(side, name);
        EventManager.Invoke(EventEnum.PelmarStartGuide, info.m_guides);
    }

    public void LocalUserSelectColor(PlayerColorSelect pcolor, string name) =>
        EventManager.Invoke(EventEnum.PelmarColorSelectedLocal, GetPlayerSitIdByColor(pcolor.Color), pcolor, name);

    /// <summary>Back to the hall. He is never asked again, on whatever computer he plays.</summary>
    /// <param name="then">What comes in the hall.</param>
    public void LeaveGuideGame(Action? then = null)
    {
        EventManager.Inst.QuitLDRoom.Invoke(false);
        isGuide = false;
        GuidedGame.Finish();
        UIManager.Inst.ClearPopSequence();
        SceneLoader.Inst.LoadPlaza(then);
    }

    // The day

    /// <returns>How many games it makes today.</returns>
    public int AddDailyPlayLudoTime()
    {
        var today = dailyPlays.Today;
        dailyPlays.Set(today.PlayCount + 1, today.DailyPopUps);
        return today.PlayCount + 1;
    }

    public void ClearDailyPlayLudoNum() => dailyPlays.Set(0, dailyPlays.Today.DailyPopUps);

    public void AddPopInviteNum()
    {
        var today = dailyPlays.Today;
        dailyPlays.Set(today.PlayCount, today.DailyPopUps + 1);
    }

    public int GetPopInviteNum() => dailyPlays.Today.DailyPopUps;
}
