using System.Text.Json;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>How the player last opened a bingo in a room; he finds it again the next time.</summary>
public sealed class BingoSetting
{
    public const int maxPlayers = 500, minPlayers = 2, bingos_min = 1;
    const float bingoFactor = 3.5f;
    const string Key = "BingoSetting";

    public bool soundMute;

    /// <summary>Cards for each player, 1 or 2.</summary>
    public int carNumber = 1;

    /// <summary>Numbers by chance; otherwise each player chooses his own.</summary>
    public bool carContentMode = true;

    /// <summary>1 for members alone.</summary>
    public int participationUser;

    public int playerNumber = 50;

    /// <summary>The house says how many bingos there are.</summary>
    public bool systemBingos = true;

    public int bingosNumber = 15;
    public BingoGameRate rate = BingoGameRate.X1;

    /// <summary>What is damaged or missing is as at first.</summary>
    public static BingoSetting Load()
    {
        var setting = JsonText.Read<BingoSetting>(PlayerPrefsUtil.GetStringWithID(Key, "", "_")) ?? new BingoSetting();
        setting.carNumber = Math.Clamp(setting.carNumber, 1, 2);
        if (!Enum.IsDefined(setting.rate))
            setting.rate = BingoGameRate.X1;
        setting.SetPlayerNumber(setting.playerNumber);
        return setting;
    }

    public void Save() => PlayerPrefsUtil.SetStringWithID(Key, JsonSerializer.Serialize(this, JsonText.Options), "_");

    public void SetPlayerNumber(int value)
    {
        playerNumber = Math.Clamp(value, minPlayers, maxPlayers);
        SetBingosNumber(bingosNumber);
    }

    public void SetBingosNumber(int value) => bingosNumber = Math.Clamp(value, bingos_min, playerNumber * carNumber);

    public int GetDefaultBingosNumber() => (int)MathF.Ceiling(playerNumber / bingoFactor);

    public BingoGameConfigSubmitReq GetReq() => new()
    {
        Conf = new BingoGameConfig
        {
            cardMode = carNumber - 1,
            gameUser = participationUser,
            cardNumber = carContentMode ? 0 : 1,
            maxUser = playerNumber,
            bingoMode = systemBingos ? 0 : bingosNumber,
            Rate = rate,
        },
    };
}
