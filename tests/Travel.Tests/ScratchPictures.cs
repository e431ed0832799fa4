using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;
using VornaTravel;

namespace Vorna.Tests;

public sealed class ScratchPictures : IDisposable
{
    readonly TestClient client = new();
    public void Dispose() => client.Dispose();
    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    static void Rest() { TestApp.Run(1.2); TestClient.Settle(); for (var i = 0; i < 60; i++) { Thread.Sleep(5); TestApp.Run(0.02); } }

    static void Shot(string name, Action open, UIData? close = null)
    {
        open();
        Rest();
        Directory.CreateDirectory(Hand.Pictures!);
        Painter.Save(Scene.Current.Root, Path.Combine(Hand.Pictures!, name + ".png"));
        if (close != null)
            UIManager.Inst.CloseUIForms(close);
        TestApp.Run(0.7);
    }

    [Fact]
    public void All()
    {
        if (Hand.Pictures == null) return;
        if (Environment.GetEnvironmentVariable("SCRATCH_LANG") is { Length: > 0 } lang) { Launch.Language = lang; client.Open("ar"); }

        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Welcome(me) with { Stop = 21, Car = 6 }));
        client.Server.Play((Purse purse) => purse.Give(me, "x", Reason.Welcome, Travellers.Crystals(48250), Travellers.Stars(318)));
        foreach (var (i, guest) in client.Server.Play((GuestTravellers road) => ComputerPlayers.Everybody.Where(road.IsOnTheRoad).Take(9).Concat(ComputerPlayers.Everybody.Where(x => !road.IsOnTheRoad(x)).Take(5)).ToList()).Index())
        {
            client.Server.Play((Friendships friendships) => friendships.Join(me, guest));
            if (i < 9)
                client.Server.Play((RaidBook book) => { book.Write(me, guest, i % 2 == 0 ? AttackType.AttackTypeMascot : AttackType.AttackTypeBomb, 1200 + i * 777, client.Server.Play((ServerClock clock) => clock.Milliseconds) - i * 20_000_000L); return 0; });
        }
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TestApp.Until(static () => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState && Data.SpotConfigs.Count > 0);
        TestClient.Settle();
        Rest();
        for (var left = 10; left > 0 && UIManager.Inst.HasOpenedPopup; left--) { Keys.Press("Escape"); TestApp.Run(1); }
        Shot("travel", () => { });
        Count(18);
        Shot("travel-activity-locked", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelActivity, null), UIDataMgr.UITravelActivity);
        VornaTravelLogic.Inst.RequestTravelFunActivity();
        Rest();
        Shot("travel-step-award", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelStepAward), UIDataMgr.UITravelStepAward);
        Count(310);
        Shot("travel-activity-open", () => { UIManager.Inst.ShowUIForms(UIDataMgr.UITravelActivity, null); Rest(); Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UITravelActivity)!.Node.GetComponentsInChildren<TravelActivityTreasure>().First().Node); Rest(); });
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGetObject); TestApp.Run(1);
        Shot("travel-activity", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelActivity, null), UIDataMgr.UITravelActivity);
        Shot("travel-rank", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelRank));
        Shot("travel-rank-list", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelRankDetail, TravelRankType.Global), UIDataMgr.UITravelRankDetail);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravelRank);
        Shot("travel-messages", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMessage), UIDataMgr.UITravelMessage);
        Shot("travel-friends", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelFriend), UIDataMgr.UITravelFriend);
        var friends = GameData.Inst.friendList.Value!.TakeLast(5).ToList();
        Shot("travel-invite", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelInvite, new UITravelInviteData(friends, friends.ToDictionary(f => f.Idx, f => f == friends[1]), null)), UIDataMgr.UITravelInvite);
        Shot("travel-welcome", () => UIManager.Inst.ShowUIForms(UIDataMgr.UIWelcomeTravel), UIDataMgr.UIWelcomeTravel);
        TestApp.Run(1);
        Shot("power-lack", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelPowerLackJump), UIDataMgr.UITravelPowerLackJump);
        Shot("travel-map", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMap));
        Shot("travel-photo", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelDetailPhoto, new UITravelDetailPhotoData(Data.SpotAt(21)!)), UIDataMgr.UITravelDetailPhoto);
        Shot("travel-photos", () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelPhotos));
        Shot("travel-photos-country", () => Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UITravelPhotos)!.Node.GetComponentsInChildren<NationPhotoInfoItem>().First().Node));
    }

    [Fact]
    public void Chests()
    {
        if (Hand.Pictures == null) return;
        foreach (var name in (string[])["wood", "silver", "gold", "royal"])
        {
            var sprite = Pictures.Load($"Textures/Look/chest-{name}-open")!;
            using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(220, 251));
            surface.Canvas.DrawImage(sprite.Texture.Image, sprite.Area, SkiaSharp.SKRect.Create(220, 251), new SkiaSharp.SKSamplingOptions(SkiaSharp.SKFilterMode.Linear, SkiaSharp.SKMipmapMode.Linear));
            using var image = surface.Snapshot();
            using var data = image.Encode(SkiaSharp.SKEncodedImageFormat.Webp, 88);
            File.WriteAllBytes($"/work/road/assets/Travel/Pictures/chest-{name}-open.webp", data.ToArray());
        }
    }

    void Count(int pictures) => client.Server.Play((Contests contests) => contests.Count(client.Server.Play((Travellers t) => t.Find(PlayerData.Inst.id)!), pictures));
}
