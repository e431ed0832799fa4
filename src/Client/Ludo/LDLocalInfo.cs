using ChessGame;

namespace Vorna;

/// <summary>A game that runs without a server, as its text holds it.</summary>
public sealed class LDLocalInfo
{
    const int InYard = 102;

    /// <summary>Where the first piece of each colour begins when it is out already.</summary>
    static readonly int[] firstCells = [66, 19, 5, 52];

    public int m_playerId;
    public RoomType m_type;
    public int m_playerNum;
    public DateTime m_saveTime;
    public List<string> m_names = [];
    public List<int> m_leaveSitId = [];
    public List<bool> m_isFight = [];
    public List<PlayerColorSelect> m_pColors = [];
    public int m_curTurn;
    public string m_roomid = "";
    public string m_title = "";
    public List<int> m_playerWinArray = [];
    public List<int> m_showedLeft = [];

    /// <summary>The steps that lead through it.</summary>
    public Queue<LudoGuideConfig> m_guides = [];

    public LDLocalInfo()
    {
    }

    /// <summary>A new game of the player at this computer.</summary>
    /// <param name="isMaster">Each player begins with a piece on its start.</param>
    public LDLocalInfo(int pNum, bool isMaster)
    {
        var room = LDGameManager.Inst.RoomInfo;
        m_playerNum = pNum;
        (m_playerId, m_names, m_type) = (PlayerData.Inst.id, room.localNames, room.roomType);
        (m_roomid, m_title) = ($"{TimeHelper.ServerSeconds}", TimeHelper.DateNowStringInvariant("yyyy-MM-dd"));
        m_isFight.AddRange([false, false, false, false]);
        foreach (var colour in LDConfig.areaDefines[pNum - 2])
        {
            var side = new PlayerColorSelect { Idx = (int)colour, Color = colour };
            for (var piece = 0; piece < 4; piece++)
            {
                var isOut = isMaster && piece == 0;
                side.Chesses.Add(new ChessData
                {
                    chessId = m_pColors.Count * 4 + piece,
                    Color = colour,
                    Area = colour,
                    gridPosition = isOut ? firstCells[(int)colour] : InYard,
                    isWin = isOut ? 1 : 0,
                });
            }
            m_pColors.Add(side);
        }
    }
}

/// <summary>What a list of such games tells of one.</summary>
public sealed record LDSimpleLocalInfo(RoomType m_type, int m_playerNum, IReadOnlyList<string> m_names, string m_title, string m_roomId, DateTime m_saveTime);
