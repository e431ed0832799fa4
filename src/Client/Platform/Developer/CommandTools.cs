/*
 * Runs one line typed into the console: ExcuteCommand splits it at the spaces, finds an action in
 * the table and calls it with the words as Arguments. Some actions take effect at once, others
 * leave a setting in GameDefine, the preferences or the shared state. AddressOf reads that state
 * to spoil the names of chosen requests. Handlers mostly don't check their words, because
 * Arguments throws on missing or malformed ones and ExcuteCommand logs it.
 */
using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What developers type into the console. Nothing else gets here: no message, no link and no file.</summary>
public static class CommandTools
{
    const string Done = "<color=#FF7F7F>{0}</color>", Failed = "<color=#FF009A>{0}</color>", Broken = "Error";

    /// <summary>Requests that can be made to fail on the server.</summary>
    static readonly HashSet<string> breakable =
    [
        VornaSwaggerProtocal.HuaWeiPayValidate, VornaSwaggerProtocal.GooglePayValidate, VornaSwaggerProtocal.GooglePaySubscriptionValidate, VornaSwaggerProtocal.HuaWeiPaySubscriptionValidate,
        VornaSwaggerProtocal.IosPayJudgment, VornaSwaggerProtocal.IosPaySubscriptionJudgment, VornaSwaggerProtocal.CashierBuy, VornaSwaggerProtocal.SkinChestOpened,
    ];

    static readonly AppStatic<State> state = new(static () => new State());

    /// <summary>
    /// Names must match exactly, upper and lower case included, and may consist of two words. Those
    /// that lead to Nothing are accepted and logged as a success without any effect.
    /// </summary>
    static readonly Dictionary<string, Action<Arguments>> commands = new()
    {
        ["setdevice"] = static words => SetDeviceID(words[1]),
        ["clearlogin"] = static _ => ClearLogin(),
        ["dkey"] = static _ => TokenGenerateUtils.ResetToken(),
        ["ip"] = IPConfig,
        ["setip"] = SetIPInfo,
        ["url"] = static words => GameDefine.UseLoadURL = words.Flag(1),
        ["guest"] = static words => GameDefine.useGuest = words.Flag(1),
        ["share"] = static words => GameDefine.useShare = words.Flag(1),
        ["showvip"] = static words => (GameDefine.ShowVIP, GameDefine.vipLevel) = (words.Flag(1), (VIPLevel)words.Number(2)),
        ["error"] = static words => UseErrorURL(words.Flag(1)),
        ["ut"] = static _ => PlayerPrefs.SetString("UseDuplicateTransaction", "1"),
        ["restore"] = static _ => IAPTools.Inst.RestorePurchases(),
        ["getgoods"] = Nothing,
        ["addchest"] = static words => SkinBoxLogic.Inst.AddSkinChestForTest(words.Number(1)),
        ["skin"] = SetSkin,
        ["act"] = static words => UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, words[1]),
        ["ghost_detect"] = static _ => UIManager.Inst.ShowUIForms(UIDataMgr.UICRGhostDetect),
        ["tutorial"] = static _ => UIManager.Inst.ShowUIForms(UIDataMgr.UITutorialEditor),
        ["levelup"] = static _ => UIManager.Inst.WaitShowUpdate(60),
        ["language"] = static _ => ChangeLanguage(),
        ["resetmagic"] = static _ => PlayerPrefsUtil.SetBoolWithID(PPDefine.HasMagicRulePop, false, "_"),
        ["setcountry"] = static words => PlayerPrefs.SetString(PPDefine.FAKE_SIM_COUNTRY, words.Count > 1 ? words[1] : ""),
        ["print_player_prefs"] = static words => Tell(Done, $"current prefs:{PlayerPrefsUtil.GetStringWithID(words[1], "", "_")}"),
        ["print"] = Nothing,
        ["music"] = Nothing,
        ["hide"] = static words => EventManager.Inst.HideBlock.Invoke(words.Flag(1)),
        ["send message"] = static words => SendMessageToServer(words[2]),
        ["showvip2"] = Nothing,
        ["memory"] = Nothing,
    };

    /// <summary>Runs a line. Whatever goes wrong stands in the log.</summary>
    public static void ExcuteCommand(string value)
    {
        // Empty words are kept, so a doubled space shifts the rest: "skin", two spaces and "1" put
        // an empty word at place 1, where the number is expected.
        var words = value.Split(' ');
        // The first word alone is tried before the first two together. "send message x" fails with
        // "send", is found as "send message", and so has its argument at place 2, not 1.
        if (!commands.TryGetValue(words[0], out var command) && (words.Length < 2 || !commands.TryGetValue($"{words[0]} {words[1]}", out command)))
        {
            Tell(Failed, "ExcuteCommand failno command");
            return;
        }
        try
        {
            // An exception ends the command where it stands; what it changed before that stays
            // changed.
            command(new Arguments(words));
            Tell(Done, "ExcuteCommand Success");
        }
        catch (Exception x)
        {
            Tell(Failed, $"ExcuteCommand fail{x}");
        }
    }

    /// <summary>
    /// The text goes in as an argument, not as part of the format, so braces in an exception's
    /// message can't break the formatting.
    /// </summary>
    static void Tell(string format, string text) => Log.Info(string.Format(CultureInfo.InvariantCulture, format, text));

    static void Nothing(Arguments words)
    {
    }

    // Who somebody is

    /// <summary>From the next start on this device is another one.</summary>
    static void SetDeviceID(string id)
    {
        // The stored login goes together with the old id, so that it doesn't outlive it.
        ClearLogin();
        SetToken(id);
    }

    static void SetToken(string id) => Utils.WriteToCache(PersistPathFile.DeviceId, id);

    static void ClearLogin()
    {
        PlayerPrefs.DeleteKey(PPDefine.UserLogined);
        PlayerPrefs.DeleteKey(PPDefine.UserLoginInfo);
    }

    // Where the servers are

    static void IPConfig(Arguments words)
    {
        GameConfigs.EnvType = ServerType.IP;
        // Only a single argument changes the addresses: the same host gets port 9003 for the hall,
        // 9012 for the game and 9004 for the gateway. With any other count they stay, but the
        // switch to the IP environment and the clearing of the preferences still happen.
        if (words.Count == 2)
            (GameDefine.HallIpPort, GameDefine.GameIpPort, GatewayDefine.IpUrl) = ($"ws://{words[1]}:9003", $"ws://{words[1]}:9012", $"ws://{words[1]}:9004");
        KeepServers();
    }

    static void SetIPInfo(Arguments words)
    {
        GameConfigs.EnvType = ServerType.IP;
        // Takes both addresses whole, with scheme and port as typed, and leaves the gateway's
        // alone.
        if (words.Count > 2)
            (GameDefine.HallIpPort, GameDefine.GameIpPort) = (words[1], words[2]);
        KeepServers();
    }

    static void KeepServers()
    {
        KestroHelper.SaveConfigs(GameConfigs.EnvType);
        // Clears every preference, including the login keys that ClearLogin removes singly, so
        // nothing stored under the previous servers is carried over.
        PlayerPrefs.DeleteAll();
    }

    /// <summary>Purchases and chests fail from now on, until they are mended.</summary>
    static void UseErrorURL(bool isOn) => state.Value.BreaksRequests = isOn;

    /// <summary>Where a request goes.</summary>
    public static string AddressOf(string protocal) => state.Value.BreaksRequests && breakable.Contains(protocal) ? protocal + Broken : protocal;

    static void SendMessageToServer(string name)
    {
        // Any other name does nothing, yet the line is still logged as a success.
        if (name.Equals("updatesubscribeskin", StringComparison.OrdinalIgnoreCase))
            HallNet.Inst.SendUpdateSubscribeSkinRequest();
    }

    // How it looks

    static void ChangeLanguage()
    {
        // Swaps English and Spanish; any other language maps to itself and is merely set again.
        var next = (GameLanguageId)LanguageManager.Inst.LangID switch { GameLanguageId.English => GameLanguageId.Spanish, GameLanguageId.Spanish => GameLanguageId.English, var other => other };
        LanguageManager.Inst.UpdateLanguage(next);
    }

    /// <summary>Dresses the board: all of it, a player's bubble or dice, or the pieces.</summary>
    static void SetSkin(Arguments words)
    {
        const int seats = 4;
        var (kind, seat) = (words.Number(1), words.Number(2));
        // For the board and the pieces the second number is the skin, not a seat: "skin 1 7"
        // invokes SetPelmarSkin with 7.
        if (kind is 1 or 4)
            EventManager.Invoke(kind == 1 ? EventEnum.SetPelmarSkin : EventEnum.SetPieceSkin, seat);
        if (kind is not (2 or 3))
            return;
        // Read only here, so that kinds 1 and 4 work without a third number.
        var skin = words.Number(3);
        // A seat below four is dressed alone: "skin 2 1 12" gives the bubble 12 to seat 1.
        foreach (var one in seat < seats ? [seat] : (int[])[0, 1, 2])
            EventManager.Invoke(kind == 2 ? EventEnum.SetPlayerBubble : EventEnum.SetDiceSkin, one, skin);
    }

    /// <summary>The words of a line, the command first.</summary>
    readonly record struct Arguments(string[] Words)
    {
        public int Count => Words.Length;

        /// <summary>
        /// A missing word throws, which ends the command and puts the place of the word in the log.
        /// </summary>
        public string this[int place] => place < Words.Length ? Words[place] : throw new ArgumentException($"word {place} is missing");

        /// <summary>
        /// Takes "true" or "false" in any case; "1" or "on" throws.
        /// </summary>
        public bool Flag(int place) => bool.Parse(this[place]);

        /// <summary>
        /// Parsed the same way whatever the language of the system.
        /// </summary>
        public int Number(int place) => int.Parse(this[place], CultureInfo.InvariantCulture);
    }

    sealed class State
    {
        /// <summary>
        /// Written only by the "error" command and kept in memory, so it is off again after a
        /// restart.
        /// </summary>
        public bool BreaksRequests;
    }
}
