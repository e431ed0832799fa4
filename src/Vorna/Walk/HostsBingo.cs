using System.Globalization;
using GameHall;
using Vorna.Engine;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

/// <summary>One hosts a round of bingo, a friend finds it by its number, and both talk while the numbers are called.</summary>
static class HostsBingo
{
    static VipRoomData? Own => HallData.Inst.myVipBingoRoomInfo;

    static Node? Microphone => Scene.Current.Root.GetComponentsInChildren<BingoMicItemWidget>().FirstOrDefault()?.Node.FindBelow("micToggle");

    static Node? FreeSeat => UIManager.Inst.GetUI(UIDataMgr.UIVipBingoSearch)!.Node.FindBelow("searchRoom")!.All()
        .FirstOrDefault(static node => node is { Name: "add", ActiveInHierarchy: true } && Pointer.Reaches(node));

    [Way(HasCompany = true, InRealTime = true)]
    public static async Task Talk(Walker me)
    {
        await Enter(me);
        me.Bring(Friend, PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture));
        await me.Until("a friend who asks for his table", static () => GameData.Inst.m_friendRequestList.Count > 0);
        await me.Tap("host");
        await me.See(UIDataMgr.UIVipBingoCreatRoom);
        await me.Tap("three cards", static () => UIManager.Inst.GetUI(UIDataMgr.UIVipBingoCreatRoom)!.Node.FindBelow("choices")!.Children[2]);
        await me.Tap("Creat");
        await me.Until("his table", static () => Own != null);
        await me.Until("his friend", static () => Own?.Players.Exists(static seat => IdOf(seat) == PlayerData.Inst.id + 1) == true);
        me.Keep("his table");
        await me.Until("enough cards", static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingo) || Own?.Players.Sum(static seat => seat.Cards) >= VipMyBingoRoom.canStartBingoNumber);
        await me.Tap("start", static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingo));
        await Sing(me);
    }

    static int IdOf(VipRoomPlayerData seat) => seat.Player?.playerShowInfo?.Idx ?? 0;

    static async Task Enter(Walker me)
    {
        VoiceLink.OpenInput = static () => new Tone();
        await me.Go("hall");
        await me.Until("what can be hosted", static () => BingoLogic.Inst.LogicData.BingoVipConfig?.bingoViproomConfigs.Count > 0);
        await me.Until("his ticket", static () => !PlayerData.Inst.GetViproomCouponIsExpired());
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoRoom);
        await me.See(UIDataMgr.UIVipBingoRoom);
    }

    static async Task Friend(Walker me)
    {
        await Enter(me);
        await me.Tap("search");
        await me.See(UIDataMgr.UIVipBingoSearch);
        await me.Type("InputField", me.Words[0]);
        HallNet.Inst.SendAddFriendMsgRequestByIdx(int.Parse(me.Words[0], CultureInfo.InvariantCulture));
        while (UIManager.Inst.GetUI(UIDataMgr.UIVipBingoSearch)?.Node.FindBelow("searchRoom") is not { ActiveSelf: true })
        {
            await me.Tap("the glass", static () => UIManager.Inst.GetUI(UIDataMgr.UIVipBingoSearch)!.Node.FindBelow("searchBox")!.FindBelow("search"));
            await me.Pause(0.2f);
        }
        // Who was faster has taken the first seats.
        while (!await me.Tap("a free seat", static () => FreeSeat, static () => FreeSeat == null))
        {
            await me.Tap("more");
            await me.Pause(0.5f);
        }
        await me.Tap("Creat");
        await me.Until("his seat", static () => Own != null || UIManager.Inst.ExistUI(UIDataMgr.UIBingo));
        await Sing(me);
    }

    /// <summary>Each switches his microphone on and hears the other, who sings.</summary>
    static async Task Sing(Walker me)
    {
        HashSet<string> heard = [];
        EventManager.Inst.onPlayerTalking.AddListener((player, volume) => heard.Add(player));
        await me.See(UIDataMgr.UIBingo);
        await me.Until("the voices", static () => VoiceFactory.Inst.IsJoined);
        await me.Tap("btn_mic");
        await me.Until("his microphone", static () => Microphone != null);
        if (!VoiceFactory.Inst.IsEnableAudio)
            await me.Tap("his microphone", static () => Microphone);
        await me.Until("the other's voice", () => heard.Any(static player => player.Trim('0', '-').Length > 0));
        await me.Pause(0.5f);
        me.Keep("both talk");
        await me.Pause(5);
    }
}
