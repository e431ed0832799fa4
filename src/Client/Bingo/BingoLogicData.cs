using System.Numerics;
using BingoGame;
using GameHall;

namespace Vorna;

/// <summary>What the client knows of bingo: the round that is played, the stakes, and what the player has set.</summary>
public sealed class BingoLogicData
{
    public PlayerInfo? PlayerInfo;
    public List<BingoPropConfig> PropConfigs = [];
    public readonly BingoGameMessage BingoRoomMessage = new();
    public readonly BingoDegreeUnlockState DegreeUnlockState = new();

    /// <summary>The level that each stake needs.</summary>
    public BingoMatchDegreeLockConfigResponse? DegreeLockConfig;

    /// <summary>The room as the server told it, with what has happened since.</summary>
    public QuickEnterRoomResponse? RoomData;

    BingoMatchConfigResponse? bingoMatchConfig;
    BingoViproomConfigResponse? bingoVipConfig;

    /// <summary>The stakes. Until the server has told them, those of the last time hold.</summary>
    public BingoMatchConfigResponse? BingoMatchConfig
    {
        get => bingoMatchConfig ??= KeptConfig.Read<BingoMatchConfigResponse>(PersistPathFile.BingoMatchGameConfig, ResourcesFile.BingoMactchCofig);
        set => bingoMatchConfig = value;
    }

    /// <summary>The stakes of tables that people host.</summary>
    public BingoViproomConfigResponse? BingoVipConfig
    {
        get => bingoVipConfig ??= KeptConfig.Read<BingoViproomConfigResponse>(PersistPathFile.BingoVipRoomConfig, ResourcesFile.BingoVipRoomCofig);
        set => bingoVipConfig = value;
    }

    public GameRoomData? GameData => RoomData?.Gamedata;

    public PropData? PropData
    {
        get => GameData?.propData;
        set
        {
            if (GameData is { } game && value != null)
                game.propData = value;
        }
    }

    public DiamondUseProp? DiamondUseProp => GameData?.DiamondUseProp;

    /// <summary>In server seconds.</summary>
    public long GameStartTime => (GameData?.startTime ?? 0) / 1000;

    public bool AutoUseProp
    {
        get => PlayerPrefsUtil.GetBoolWithID(PPDefine.BINGO_AUTO_USE_PROP, false, "_");
        set => PlayerPrefsUtil.SetBoolWithID(PPDefine.BINGO_AUTO_USE_PROP, value, "_");
    }

    /// <summary>What his cards cost when he last looked for a round; another one costs the same.</summary>
    public int LastCost
    {
        get => PlayerPrefsUtil.GetIntWithID(PPDefine.BINGO_LAST_COST, 0, "_");
        set => PlayerPrefsUtil.SetIntWithID(PPDefine.BINGO_LAST_COST, value, "_");
    }

    /// <summary>Where the player has put the microphone.</summary>
    public Vector2 MicPosition
    {
        get => Utils.JDeserializeObject<float[]>(PlayerPrefsUtil.GetStringWithID(PPDefine.BINGO_MIC_POSITION, "[]", "_")) is [var x, var y, ..] ? new(x, y) : default;
        set => PlayerPrefsUtil.SetStringWithID(PPDefine.BINGO_MIC_POSITION, Utils.JSerializeObject(new double[] { value.X, value.Y }) ?? "", "_");
    }

    /// <summary>What a helper does, in the player's language.</summary>
    public string? GetPropDes(int propType) => PropConfigs.Find(prop => prop.propType == propType)?.propTipsJsons
        .Find(static tip => (int)tip.languageId == LanguageManager.Inst.LangID)?.Content;

    /// <summary>The helper's name, in the player's language.</summary>
    public string? NameOf(int propType) => PropConfigs.Find(prop => prop.propType == propType)?.propNameJsons
        .Find(static name => (int)name.languageId == LanguageManager.Inst.LangID)?.Content;
}
