using Vorna.LocalServer;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>What a player who has come back is asked.</summary>
public sealed class LeaveReasonTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static ReasonRow Row(int id) => UIManager.Inst.GetUI(UIDataMgr.UILeaveReson)!.Node.GetComponentsInChildren<ReasonRow>().Single(row => row.Id == id);

    static void Choose(int id) => Pointer.Tap(Row(id).Node.Find("toggle")!);

    static UserLostPushOptionModel Reason(int id, string text, bool takesWords = false) =>
        new() { id = id, showInput = takesWords, reason = [new OptionContentModel { languageId = LanguageManager.Inst.LangID, content = text }] };

    [Fact]
    public void Several_reasons_can_be_chosen_and_one_always_stays()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILeaveReson, new UserLostPushModel
        {
            optionModels = [Reason(1, "No time"), Reason(2, "It was slow"), Reason(3, "Something else", takesWords: true)],
            rewardModels = [new UserLostPushRewardModel { rewardType = (int)LocalAssetType.Coin, rewardCount = 2000 }, new UserLostPushRewardModel { rewardType = (int)LocalAssetType.Diamond, rewardCount = 20 }],
        });
        Hand.See(UIDataMgr.UILeaveReson, "noSend");
        Choose(1);
        Choose(1);
        Hand.See(UIDataMgr.UILeaveReson, "confirm");
        Choose(2);
        Choose(1);
        Assert.Equal([2], HallManager.m_inst.currenDeletAccResonIds.Select(reason => reason.id));

        Pointer.Tap(Row(3).Node.Find("InputField")!);
        Keys.Type("Holidays");
        Assert.Equal([2, 3], HallManager.m_inst.currenDeletAccResonIds.Select(reason => reason.id));
        Assert.Equal("Holidays", HallManager.m_inst.currenDeletAccResonTxt);
        Choose(3);
        Assert.Equal("", HallManager.m_inst.currenDeletAccResonTxt);

        EventManager.Inst.AcquisitionReceiveReward.Invoke([]);
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UILeaveReson));
    }

    [Fact]
    public void Why_he_leaves_for_good_is_still_written_there_when_he_comes_back_to_the_question()
    {
        const string reasons = VornaSwaggerProtocal.AccountDeleteReasonConfig;
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletAccreson);
        TestApp.Until(static () => OtherRow() != null);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIDeletAccreson);
        client.Server.Play(static (LateAnswers late) => late.Hold(reasons));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletAccreson);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        Pointer.Tap(OtherRow()!.Node.Find("toggle")!);
        OtherRow()!.Node.FindBelow("InputField")!.GetComponent<InputField>()!.Content = "I move to the countryside";
        client.Server.Play(static (LateAnswers late) => late.Release(reasons));
        TestClient.Settle();
        Assert.Equal("I move to the countryside", OtherRow()!.Node.FindBelow("InputField")!.GetComponent<InputField>()!.Content);
        Assert.Equal("I move to the countryside", HallManager.m_inst.currenDeletAccResonTxt);

        static ReasonRow? OtherRow() => UIManager.Inst.GetUI(UIDataMgr.UIDeletAccreson)?.Node.GetComponentsInChildren<ReasonRow>().SingleOrDefault(static row => row.Id == ReasonRow.Other);
    }

    [Fact]
    public void Whoever_has_left_the_game_open_for_a_week_has_not_been_away_however_it_ended()
    {
        TestClient.LogIn();
        client.Server.Advance(TimeSpan.FromDays(8));
        client.KillServer();
        client.StartServer();
        client.Open("first");
        TestClient.LogIn();
        Assert.Empty(client.Server.Play((Database database) => database.Read($"SELECT id FROM returns", static row => row.GetInt64(0))));
    }

    [Fact]
    public void Who_comes_back_after_a_week_is_asked_after_his_first_game_and_thanked_once()
    {
        TestClient.LogIn();
        client.StayAway(TimeSpan.FromDays(8));
        client.Open("first");
        TestClient.LogIn();
        Assert.False(FirebaseUtils.ForceDisplay);
        var id = PlayerData.Inst.id;
        End(new GameEnded(id, new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, []), 0, false, 0));
        // He has closed the program before he could be asked.
        client.Open("first");
        TestApp.Until(() => !client.Server.Play((OnlinePlayers online) => online.Has(id)));
        client.Server.Advance(TimeSpan.FromSeconds(21));
        TestClient.LogIn();
        End(new BingoEnded(id, 1, 100, 1, [], 0, 0, 0));
        client.Server.Advance(TimeSpan.FromSeconds(21));
        // Guests may first be asked to link their account.
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UILeaveReson) && Row(2) != null, meanwhile: static () =>
        {
            if (UIManager.Inst.ExistUI(UIDataMgr.UIFaceBookLogin))
                UIManager.Inst.CloseUIForms(UIDataMgr.UIFaceBookLogin);
        });
        TestApp.Run(0.5);
        var before = client.CoinsOf(PlayerData.Inst.id);
        Choose(2);
        Hand.Tap(UIDataMgr.UILeaveReson, "confirm");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        Assert.Equal(before + 2000, client.CoinsOf(PlayerData.Inst.id));
        PlazaHttpRequest.Inst.UserLostPushCommit();
        TestApp.Run(1);
        Assert.Equal(before + 2000, client.CoinsOf(PlayerData.Inst.id));

        void End(object game) => client.Server.Play((Happenings happenings) => happenings.Tell(game));
    }
}
