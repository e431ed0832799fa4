using System.Text.Json;
using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>On a bad line answers come in another order than their questions. Whoever has gone his way knows at its end what the server knows.</summary>
public sealed class LateAnswersTests
{
    [Theory]
    [InlineData("Season.Today", 11)]
    [InlineData("Chests.First", 12)]
    public void However_late_answers_come_nothing_that_has_changed_is_taken_back(string way, int seed)
    {
        using var client = new TestClient(late: seed);
        client.Server.Messages.CodeSent += PhoneMessages.ShowCode;
        client.Open("walker", withStart: true);
        var walker = new Node("Walker", Scene.Current.Root).AddComponent<Walker>();
        walker.Server = client.Server;
        // So that much is on its way whenever something changes.
        walker.onSeen.Add(static _ => Ask());
        var end = Ways.Find(way)!(walker);
        TestApp.Until(() => end.IsCompleted, TestApp.GameSpeed);
        Assert.True(end.IsCompletedSuccessfully, end.Exception?.ToString());

        // The server tells the balance a second after it has changed.
        TestApp.Run(2);
        var known = Known();
        Ask();
        TestClient.Settle();
        Assert.Equal(Known(), known);
        client.AssertNothingFailed();
    }

    static void Ask()
    {
        HallNet.Inst.SendFlushCurrency();
        SkinBoxLogic.Inst.RequestSkinChests();
        MailLogic.Inst.RequestMailList(true);
        SignLogic.Inst.RequestSignInfos(true, false);
        EventsUIRequest.Inst.GetLevelRewardModelsNew();
        StoreLogic.Inst.RequestStoreGifts(true);
        LoginHttpRequest.Inst.RequestProfileInfo();
        FriendHelpManager.Inst.RequestData();
        CRPlazaLogic.Inst.RequestMyRoom();
    }

    static string[] Known()
    {
        var player = PlayerData.Inst;
        return
        [
            .. new object?[]
            {
                new { player.gold, player.diamond, player.level, player.exp, player.name, player.avatarUrl },
                SkinBoxLogic.Inst.LogicData.Chests,
                MailLogic.Inst.Mails,
                SignLogic.Inst.LogicData.PlayerInfos,
                HallData.Inst.levelTaskList,
                StoreLogic.Inst.Packs.Value,
                FriendHelpManager.Inst.help_datas.Value,
                CRPlazaLogic.Inst.LogicData.MyRoom.Value,
            }.Select(static value => JsonSerializer.Serialize(value, Utils.JsonSerializerOptions)),
        ];
    }
}
