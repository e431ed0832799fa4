using System.Text.Json;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>On a bad line answers come in another order than their questions. What somebody does on his way is not taken back by that, and at its end he knows what the server knows.</summary>
public sealed class LateAnswersTests
{
    /// <summary>So many frames each answer is kept back. The next one is asked for when it has come, or nobody would take it.</summary>
    const int Delay = 60;

    static readonly string[] paths =
    [
        VornaSwaggerProtocal.SkinChestModelsV2, VornaSwaggerProtocal.MailList, VornaSwaggerProtocal.AccountSignInTimeInfoV2, VornaSwaggerProtocal.LevelRewardModelsNew,
        VornaSwaggerProtocal.AccountShopGiftPackModels, VornaSwaggerProtocal.AccountGameHelpSkinchest, RoomApiProtocal.RoomFind,
    ];

    [Theory]
    [InlineData("Season.Today")]
    [InlineData("Chests.First")]
    public void However_late_answers_come_nothing_that_has_changed_is_taken_back(string way)
    {
        using var client = new TestClient(late: 11);
        client.Server.Messages.CodeSent += PhoneMessages.ShowCode;
        client.Open("walker", withStart: true);
        var walker = new Node("Walker", Scene.Current.Root).AddComponent<Walker>();
        walker.Server = client.Server;
        var end = Ways.Find(way)!(walker);
        TestApp.Until(() => end.IsCompleted || walker.Seen.Contains("home"), TestApp.GameSpeed);

        // From now on all of this is on its way whenever something changes.
        var (frame, told) = (Delay, new List<string[]> { Known() });
        TestApp.Until(() => end.IsCompleted, meanwhile: () =>
        {
            if (++frame == Delay)
                client.Server.Play((LateAnswers late) => Array.ForEach(paths, late.Release));
            if (frame > Delay && HttpRequestManager.Inst.IsIdle)
            {
                frame = 0;
                client.Server.Play((LateAnswers late) => Array.ForEach(paths, late.Hold));
                Ask();
            }
            var known = Known();
            for (var thing = 0; thing < known.Length; thing++)
                if (known[thing] != told[^1][thing])
                    Assert.DoesNotContain(known[thing], told.Select(before => before[thing]));
            if (!known.SequenceEqual(told[^1]))
                told.Add(known);
        });
        Assert.True(end.IsCompletedSuccessfully, end.Exception?.ToString());
        client.Server.Play((LateAnswers late) => Array.ForEach(paths, late.Release));
        TestClient.Settle();
        var last = Known();
        Ask();
        TestClient.Settle();
        Assert.Equal(Known(), last);
        client.AssertNothingFailed();
    }

    static void Ask()
    {
        SkinBoxLogic.Inst.RequestSkinChests();
        MailLogic.Inst.RequestMailList(true);
        SignLogic.Inst.RequestSignInfos(true, false);
        EventsUIRequest.Inst.GetLevelRewardModelsNew();
        StoreLogic.Inst.RequestStoreGifts(true);
        FriendHelpManager.Inst.RequestData();
        CRPlazaLogic.Inst.RequestMyRoom();
    }

    static string[] Known() =>
    [
        .. new object?[]
        {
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
