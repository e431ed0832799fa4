using VornaSwagger;

namespace Vorna;

/// <summary>Friends help each other with their chests.</summary>
public sealed class FriendHelpManager : Singleton<FriendHelpManager>
{
    public enum ButtonState
    {
        Receive = 0,
        Return = 1,
        Help = 2,
        None = 3,
    }

    /// <summary>As the server last told it.</summary>
    public BindProperty<AccountGameHelpSkinchestModel?> help_datas { get; } = new();

    public override void Init() => EventManager.Inst.OnSwitchAccount += () => help_datas.Value = null;

    public void RequestData()
    {
        if (PlayerData.Inst.IsLogined)
            VornaSwaggerApi.AccountGameHelpSkinchest().Then(Take);
    }

    void Take(AccountGameHelpSkinchestModel? reply) => help_datas.Value = reply;

    public void HelpFriend(long user_id) => VornaSwaggerApi.AddSkinchestHelp(new SkinchestHelpParamModel { friendId = user_id })
        .Then(reply => Tell("help_suc", reply)).Catch(_ => RequestData());

    public void Receive(long user_id) => VornaSwaggerApi.SkinchestHelpReceived(new SkinchestHelpParamModel { friendId = user_id }).Then(reply =>
    {
        Tell("help_receive_suc", reply);
        SkinBoxLogic.Inst.RequestSkinChests();
    }).Catch(_ => RequestData());

    void Tell(string toast, AccountGameHelpSkinchestModel? reply)
    {
        UIManager.Inst.ToastByID(toast, ToastDelayType.ShortDelay, reply?.helpTime ?? 0);
        Take(reply);
    }

    public void OneKeyOperation() => VornaSwaggerApi.SkinchestBatchHelpAndReceived().Then(reply =>
    {
        Take(reply);
        UIManager.Inst.ToastByID("one_opertation_suc");
        SkinBoxLogic.Inst.RequestSkinChests();
    }).Catch(_ => RequestData());

    public GameHelpFriendModel? Get(long user_id) => help_datas.Value?.helpModels?.Find(friend => friend.friendId == user_id);

    public ButtonState GetButtonState(long user_id) => Get(user_id) switch
    {
        null => ButtonState.Help,
        { isRebate: true, isReceive: false } => ButtonState.Receive,
        { isRebate: true, isHelp: false } => ButtonState.Return,
        { isHelp: true } => ButtonState.None,
        _ => ButtonState.Help,
    };

    public bool CheckHasHelpOrReceive => GameData.Inst.friendList.friendHash.Keys.Any(friend => GetButtonState(friend) != ButtonState.None);
}
