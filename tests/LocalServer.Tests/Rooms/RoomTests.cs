using Web;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

public sealed class RoomTests : ServerTests
{
    const int Success = 1000;
    const long FirstRoom = 100_001;

    /// <summary>The server's own players do nothing while its clock stands.</summary>
    protected override ServerOptions Options => base.Options with { Speed = 0 };

    [Fact]
    public async Task Two_players_meet_sit_down_talk_and_leave()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var room = (await ana.Ask<RespRoomList>("/room/list_popular", new ReqRoomList { Page = 1 }))!.RoomLists[0];
        var entered = await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room.RoomId, reConnect = true });
        Assert.Equal((Success, room.RoomId, -1, true), (entered.Code, entered.Room.Roomid, entered.User.hasMic, entered.reConnect));
        Assert.Equal(room.OnlineCnt + 1, entered.Online);
        var (first, second) = FreeSeats(entered);
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room.RoomId });
        Assert.Equal(ben.Id, (await ana.Next<NoticeUserLog>(Pck.RoomNoticeLogin)).User.Userid);

        Assert.NotEqual(Success, (await ana.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = entered.micLists[0].micOrder })).Code);
        Assert.Equal((Success, first), await ana.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = first }) is var up ? (up.Code, up.micOrder) : default);
        Assert.Equal((ana.Id, first), await ben.Next<NoticeUserMicUp>(Pck.RoomNoticeMicUp) is var seat ? ((int)seat.micUser.Userid, seat.micUser.micOrder) : default);
        Assert.Equal((first, second), await ana.Ask<ChangeMicOrderRes>(Pck.RoomMicChangePos, new ChangeMicOrderReq { micOrder = second }) is var move ? (move.oldOrder, move.newOrder) : default);

        Assert.Equal("hello", (await ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "hello" })).Text);
        Assert.Equal(("hello", ben.Id), await ana.Next<NotifySayText>(Pck.RoomNoticeSayText) is var heard ? (heard.Text, (int)heard.User.Userid) : default);
        Assert.Contains((await ben.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Users, user => user.Userid == ana.Id && user.hasMic == second);

        await ana.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        Assert.Equal(second, (await ben.Next<NoticeUserMicDown>(Pck.RoomNoticeMicDown)).micOrder);
        Assert.Equal((1, ana.Id), await ben.Next<NoticeUserLog>(Pck.RoomNoticeLogin) is var left ? (left.Kind, (int)left.User.Userid) : default);
        Assert.NotEqual(Success, (await ana.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "still here?" })).Code);
    }

    [Fact]
    public async Task A_seat_waits_a_minute_for_whoever_is_cut_off()
    {
        using var ana = await Enter("device A");
        var ben = await Enter("device B");
        await ana.Next<NoticeUserLog>(Pck.RoomNoticeLogin);
        var (seat, _) = FreeSeats(await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = FirstRoom }));
        await ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = seat });
        ben.Dispose();
        using var back = await RoomClient.Open(host, "device B");
        var again = await back.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = FirstRoom, reConnect = true });
        Assert.Equal((ben.Id, seat), ((int)again.User.Userid, again.User.hasMic));
        await back.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = FirstRoom });
        await back.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "back" });
        Assert.Equal([Pck.RoomNoticeMicUp, Pck.RoomNoticeSayText], await ana.HeardUntilLine());

        back.Dispose();
        host.Advance(TimeSpan.FromSeconds(50));
        Assert.Contains((await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Users, user => user.Userid == ben.Id);
        do
            host.Advance(TimeSpan.FromSeconds(11));
        while ((await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Users.Exists(user => user.Userid == ben.Id));
    }

    [Fact]
    public async Task Whoever_begins_anew_and_does_not_return_has_soon_left()
    {
        using var ana = await Enter("device A");
        var ben = await Enter("device B");
        await ana.Next<NoticeUserLog>(Pck.RoomNoticeLogin);
        ben.Vanish(host);
        using var back = await RoomClient.Open(host, "device B");
        host.Advance(TimeSpan.FromSeconds(11));
        Assert.DoesNotContain((await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Users, user => user.Userid == ben.Id);
    }

    [Fact]
    public async Task Nobody_stays_on_his_seat_for_ever_because_the_disk_was_full_when_he_left()
    {
        using var ana = await Enter("device A");
        var ben = await Enter("device B");
        host.Play((Rooms rooms) => rooms.GuestOf(ben.Id)!.SitDown(4));
        host.Play((Database database) =>
        {
            // On a real disk that is full nothing can be deleted either.
            database.Execute($"CREATE TRIGGER full BEFORE DELETE ON room_seats BEGIN INSERT INTO room_reports (player, source, about, reason, text, context, time) VALUES (0, 0, 0, 0, '', hex(zeroblob(100000)), 0); END");
            host.Play((Purse purse) => FullDisk.Fill(database, purse, ben.Id));
        });
        ben.Dispose();
        SpinWait.SpinUntil(() => host.Play((Rooms rooms) => rooms.GuestOf(ben.Id)!.Connection == null), TimeSpan.FromMinutes(1));
        host.Advance(TimeSpan.FromMinutes(2));
        Assert.Null(host.Play((Rooms rooms) => rooms.Find(FirstRoom)!.Find(ben.Id)));
    }

    [Fact]
    public async Task On_a_full_disk_people_sit_down_all_the_same()
    {
        using var ana = await Enter("device A");
        using var ben = await Enter("device B");
        var (seat, _) = FreeSeats(await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = FirstRoom }));
        host.Play((Database database) => FullDisk.Fill(database, number => database.Execute($"INSERT INTO room_seats VALUES ({1_000_000 + number}, 0, 0, 0, 0)")));
        Assert.Equal(Success, await ana.AskForCode(Pck.RoomMicUp, new MicUpReq { micOrder = seat }));
        Assert.Equal(ana.Id, (await ben.Next<NoticeUserMicUp>(Pck.RoomNoticeMicUp)).micUser.Userid);
    }

    /// <summary>A disk that is really full takes back all that was done together with it.</summary>
    [Fact]
    public async Task Whoever_comes_sits_down_and_speaks_has_done_so_before_anybody_writes_it_down()
    {
        var counter = host.Play((Database database) => new Counter(database));
        host.Play((Happenings happenings) => happenings.Add(counter));
        using var ana = await RoomClient.Open(host, "device A");
        var (seat, _) = FreeSeats(await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = FirstRoom }));
        Assert.Equal(Success, await ana.AskForCode(Pck.RoomMicUp, new MicUpReq { micOrder = seat }));
        Assert.Equal(Success, await ana.AskForCode(Pck.RoomSayText, new SayTextReq { Text = "Good evening" }));
        Assert.Equal([(nameof(EnteredRoom), false), (nameof(SatDownInRoom), false), (nameof(SpokeInRoom), false)], counter.Heard.Where(heard => heard.By == ana.Id).Select(static heard => (heard.What, heard.IsTogether)));
    }

    sealed class Counter(Database database)
    {
        public List<(int By, string What, bool IsTogether)> Heard { get; } = [];

        [Hears]
        void Hear(EnteredRoom happening) => Add(happening.Guest, happening);

        [Hears]
        void Hear(SatDownInRoom happening) => Add(happening.Guest, happening);

        [Hears]
        void Hear(SpokeInRoom happening) => Add(happening.Guest, happening);

        void Add(RoomGuest guest, object happening) => Heard.Add((guest.Person.Id, happening.GetType().Name, database.IsInTransaction));
    }

    [Fact]
    public async Task Nobody_sees_a_gift_that_could_not_be_booked()
    {
        using var ana = await Enter("device A");
        using var ben = await Enter("device B");
        foreach (var isBooked in (bool[])[false, true])
        {
            host.Play((Database database) => host.Play((Rooms rooms) => host.Play((RoomGifts gifts) => host.Play((GoodsCatalogue goods) =>
            {
                var gift = goods.Of(GoodsKind.RoomGifts).First(static gift => gift is { Coins: > 0, Gift.Most: 0 });
                if (isBooked)
                    database.Transaction(Give);
                else
                    database.Try(() =>
                    {
                        Give();
                        return null;
                    });

                void Give() => gifts.Give(rooms.GuestOf(ana.Id)!, rooms.GuestOf(ben.Id)!, gift, 1);
            }))));
            host.Advance(TimeSpan.FromSeconds(1));
            await ben.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq());
            Assert.Equal(isBooked, ben.Heard.Contains(Pck.RoomNoticeCoinGift));
        }
    }

    [Fact]
    public async Task Lights_that_could_not_be_booked_use_up_nobodys_stake()
    {
        using var ana = await Enter("device A");
        using var ben = await Enter("device B");
        host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, new Amount(GoodsKind.RoomCards, SeatLights.Card)));
        var stake = host.Play((Database database) => host.Play((Rooms rooms) => host.Play((SeatLights lights) => host.Play((Pots pots) =>
        {
            database.Try(() =>
            {
                Assert.Equal(Enums.Code.Succ, lights.Use(rooms.GuestOf(ana.Id)!));
                return null;
            });
            return pots.Hold(100, ben.Id)!.Value;
        }))));
        var before = host.Play((Purse purse) => purse.BalanceOf(ben.Id).Coins);
        host.Advance(TimeSpan.FromMinutes(2));
        host.Play((Pots pots) => pots.Cancel(stake));
        Assert.Equal(before + 100, host.Play((Purse purse) => purse.BalanceOf(ben.Id).Coins));
    }

    [Fact]
    public async Task Whoever_opens_a_red_pack_on_a_full_disk_has_his_part_later()
    {
        using var ana = await Enter("device A");
        host.Play((Rooms rooms) => host.Play((RedPacks packs) => packs.Drop(rooms.Find(FirstRoom)!, 100)));
        var pack = (await ana.Next<NotifyRecvRedPack>(Pck.RoomRpNotifyRecv)).M.Uuid;
        host.Advance(TimeSpan.FromSeconds(12));
        host.Play((Database database) =>
        {
            database.Execute($"CREATE TABLE great (text TEXT)");
            database.Execute($"CREATE TRIGGER full BEFORE INSERT ON kept_play BEGIN INSERT INTO great VALUES (hex(zeroblob(100000))); END");
            database.Execute($"PRAGMA max_page_count = 1");
        });
        Assert.Equal((int)Enums.Code.Fail, await Open());
        host.Play((Database database) => FullDisk.MakeRoom(database));
        Assert.Equal(Success, await Open());

        Task<int> Open() => ana.AskForCode(Pck.RoomRpUnpack, new UnpackRedPackReq { Uuid = pack });
    }

    [Fact]
    public async Task A_room_that_could_not_be_booked_takes_nobodys_place()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        host.Play((Database database) => host.Play((Rooms rooms) => database.Try(() => rooms.Open(ben.Id, "Ben's room", "", 1))));
        Assert.NotEqual(await Open(ben), await Open(ana));

        static async Task<long> Open(RoomClient client) => (await client.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
    }

    [Fact]
    public async Task Whoever_could_not_be_booked_as_a_member_becomes_one_later()
    {
        using var ana = await Enter("device A");
        ana.LinkPhone(host);
        host.Play((Database database) => host.Play((Rooms rooms) => host.Play((RoomMembers members) => database.Try(() => members.TryTakeIn(rooms.GuestOf(ana.Id)!)))));
        await ana.Ask<RoomMemberJoinRes>(Pck.RoomJoin, new RoomMemberJoinReq());
        Assert.Equal(RoomRole.Member, host.Play((RoomBook book) => host.Play((Rooms rooms) => book.RoleOf(ana.Id, rooms.Find(FirstRoom)!))));
    }

    [Fact]
    public async Task Points_that_could_not_be_booked_bring_no_room_forward()
    {
        using var ana = await Enter("device A");
        var before = Stand();
        host.Play((Database database) => host.Play((Rooms rooms) => host.Play((RoomDeeds deeds) => database.Try(() =>
        {
            deeds.Add(rooms.Find(FirstRoom)!, ana.Id, RoomDeed.RoomCards, 100);
            return null;
        }))));
        Assert.Equal(before, Stand());

        (int, int, int) Stand() => host.Play((Rooms rooms) => host.Play((RoomProgress progress) => progress.StandOf(rooms.Find(FirstRoom)!)));
    }

    [Fact]
    public async Task Regulars_leave_the_room_for_a_game_and_the_host_stays()
    {
        using var ana = await Enter("device A");
        var before = await Regulars();
        var called = host.Play((ComputerPlayers computers) => Enumerable.Range(0, 300)
            .Select(_ => computers.Invite([new(1, "", "", 1, IsComputer: false) { Skill = Random.Shared.NextDouble() }]).Id).ToHashSet());
        Assert.Contains(before, called.Contains);
        Assert.Equal(before.Where(id => !called.Contains(id)), await Regulars());
        Assert.NotEmpty(await Regulars());

        async Task<List<int>> Regulars() =>
            [.. (await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Users.Select(user => (int)user.Userid).Where(id => id != ana.Id).Order()];
    }

    [Fact]
    public async Task Regulars_can_be_called_away_from_a_bingo_too()
    {
        using var ana = await Enter("device A");
        host.Play((Rooms rooms) => rooms.GuestOf(ana.Id)!.Role = RoomRole.Admin);
        Assert.Equal(Success, await ana.AskForCode(Pck.ROOMBINGOConfig, new BingoGameConfigSubmitReq { Conf = new BingoGameConfig { maxUser = 50 } }));
        // Tables look for somebody between two waits.
        host.Play((ServerClock clock) => host.Play((Happenings happenings) => { _ = Call(clock, happenings); }));
        host.Advance(TimeSpan.FromSeconds(1));
        Assert.DoesNotContain(host.Play((Rooms rooms) => rooms.Find(FirstRoom)!.Guests.ToArray()), static guest => guest.Person.IsComputer);

        async Task Call(ServerClock clock, Happenings happenings)
        {
            await clock.Delay(TimeSpan.FromSeconds(1));
            foreach (var person in ComputerPlayers.Everybody)
                happenings.Tell(new CalledToTable(person));
        }
    }

    /// <summary>Its window has closed by itself: clients know when it ends.</summary>
    [Fact]
    public async Task The_wheel_of_yesterday_does_not_stand_in_the_way_when_the_computer_has_slept()
    {
        using var ana = await Enter("device A");
        host.Play((Rooms rooms) => rooms.GuestOf(ana.Id)!.Role = RoomRole.Admin);
        var wheel = new TurntableCreateReq { playType = TurntablePlayerType.All, maxPlayers = LuckySpin.MostNames, Duration = LuckySpin.LongestTime };
        Assert.Equal(Success, await ana.AskForCode(Pck.RoomTurntableCreate, wheel));
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromHours(9)));
        Assert.Equal(Success, await ana.AskForCode(Pck.RoomTurntableCreate, wheel));
    }

    [Fact]
    public async Task Who_looks_in_is_not_there_yet()
    {
        using var ana = await Enter("device A");
        using var ben = await RoomClient.Open(host, "device B");
        var looked = await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = FirstRoom, preEnter = true });
        Assert.True(looked.preEnter);
        var (seat, _) = FreeSeats(looked);
        Assert.Equal(looked.Online, (await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Online);
        Assert.Equal((int)Enums.Code.ROOMPreEnterOptBan, (await ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "psst" })).Code);
        Assert.Equal((int)Enums.Code.ROOMPreEnterOptBan, (await ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = seat })).Code);
        await ben.Ask<ConfirmPreviewEnterRes>(Pck.RoomComfirmPreEnter, new ConfirmPreviewEnterReq());
        Assert.Equal(looked.Online + 1, (await ana.Next<NoticeUserLog>(Pck.RoomNoticeLogin)).Online);
        Assert.Equal(Success, (await ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = seat })).Code);
    }

    [Fact]
    public async Task Whoever_was_invited_before_his_line_broke_pays_nothing_of_which_he_was_not_told()
    {
        using var ana = await RoomClient.Open(host, "device A");
        var ben = await RoomClient.Open(host, "device B");
        ben.LinkPhone(host);
        var own = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
        host.Play((RoomFees fees) => host.Play((Rooms rooms) => fees.Set(rooms.Find(own)!, 100)));
        foreach (var guest in (RoomClient[])[ana, ben])
            await guest.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        Assert.Equal(Success, await ana.AskForCode(Pck.RoomMemberInvite, new RoomMemberInviteReq { userId = ben.Id }));
        ben.Dispose();
        SpinWait.SpinUntil(() => host.Play((Rooms rooms) => rooms.GuestOf(ben.Id)!.Connection == null), TimeSpan.FromMinutes(1));
        host.Advance(TimeSpan.FromMinutes(2));
        ben = await RoomClient.Open(host, "device B");
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own, reConnect = true });
        var before = Diamonds();
        Assert.Equal((int)Enums.Code.StateDisagrees, await ben.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq { opUid = ana.Id }));
        Assert.Equal(before, Diamonds());
        Assert.Equal(Success, await ben.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq()));
        Assert.Equal(before - 100, Diamonds());
        ben.Dispose();

        long Diamonds() => host.Play((Purse purse) => purse.BalanceOf(ben.Id).Diamonds);
    }

    [Fact]
    public async Task Whoever_is_barred_while_he_looks_in_does_not_come_in()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var own = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own, preEnter = true });
        Assert.Equal(1, (await ana.Ask<RespBlacklistAdd>("/room/black_list_add", new ReqBlacklistAdd { RoomId = own, UserId = ben.Id }))!.Succ);
        Assert.Equal((int)Enums.Code.RoomBacklistBan, await ben.AskForCode(Pck.RoomComfirmPreEnter, new ConfirmPreviewEnterReq()));
    }

    [Fact]
    public async Task Whoever_is_taken_out_of_the_members_hears_it_and_a_new_layout_brings_the_seats()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var own = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
        foreach (var guest in (RoomClient[])[ana, ben])
            await guest.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        Assert.Equal((int)Enums.Code.TouristNoRights, (await ben.Ask<RoomMemberJoinRes>(Pck.RoomJoin, new RoomMemberJoinReq())).Code);
        ben.LinkPhone(host);
        await ben.Ask<RoomMemberJoinRes>(Pck.RoomJoin, new RoomMemberJoinReq());
        Assert.Equal((Success, ben.Id), await ana.Ask<RoomMemberRemoveRes>(Pck.RoomMemberRemove, new RoomMemberRemoveReq { userId = ben.Id }) is var gone ? (gone.Code, (int)gone.userId) : default);
        Assert.Equal(ben.Id, (await ben.Next<NotifyRoomMemberRemove>(Pck.RoomNoticeMemberRemove)).userId);

        await ana.Ask<ChangeRoomModeRes>(Pck.RoomChangeMode, new ChangeRoomModeReq { Mode = (RoomModeType)Room.Six });
        Assert.Equal(own, (await ben.Next<NotifyMicStat>(Pck.ROOMNOTICEMicStat)).roomId);
    }

    [Fact]
    public async Task A_player_opens_his_own_room_and_keeps_it_in_order()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        Assert.Null((await ana.Ask<RespFindRoom>("/room/find", new ReqFindMyRoom()))!.Room);
        var own = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room;
        Assert.Equal(own.RoomId, (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId);
        Assert.Equal(1, (await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own.RoomId })).User.userRole);
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own.RoomId });

        Assert.Null(await ben.Ask<RespUpdateRoomSetting>("/room/setting_up", new ReqUpdateRoomSetting { Name = "Mine", UpdateTypes = [1] }));
        Assert.Equal(1, (await ana.Ask<RespUpdateRoomSetting>("/room/setting_up", new ReqUpdateRoomSetting { Name = "Terrace", UpdateTypes = [1] }))!.Succ);
        Assert.Equal("Terrace", (await ben.Next<NotifyRoomInfoChange>(Pck.RoomNoticeRoominfo)).Name);
        Assert.Equal((int)Enums.Code.NoRights, (await ben.Ask<MicLockRes>(Pck.RoomMicLock, new MicLockReq { micOrder = 3 })).Code);
        Assert.Equal(Success, (await ana.Ask<MicLockRes>(Pck.RoomMicLock, new MicLockReq { micOrder = 3 })).Code);
        Assert.Equal((int)Enums.Code.MicLocked, (await ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 3 })).Code);
        await ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 4 });
        ben.LinkPhone(host);
        await ben.Ask<RoomMemberJoinRes>(Pck.RoomJoin, new RoomMemberJoinReq());
        await ana.Ask<RoomUserSilenceRes>(Pck.RoomSilence, new RoomUserSilenceReq { userId = ben.Id, Enable = true });
        Assert.Equal([Pck.RoomNoticeLogin, Pck.RoomNoticeMicUp, Pck.RoomNoticeJoin, Pck.RoomNoticeSilence], ana.Heard.Where(static notice => notice is not (Pck.RoomNotifyTimerShow or Pck.RoomRpNotifyView or Pck.ROOMVoteNotifyView)));
        Assert.Equal((int)Enums.Code.Silenced, (await ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "why?" })).Code);

        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        using var later = await RoomClient.Open(host, "device B");
        var joined = Assert.Single((await later.Ask<RespRoomList>("/room/list_joined", new ReqRoomList { Page = 1 }))!.RoomLists);
        Assert.Equal((own.RoomId, "Terrace", 3), (joined.RoomId, joined.Name, joined.Role));
        Assert.Equal(3, Assert.Single((await later.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own.RoomId })).micLockedLists));
    }

    /// <summary>The one who moves somebody redraws his seats from the same notice as all others.</summary>
    [Fact]
    public async Task The_owner_moves_people_to_other_seats()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var own = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom { Name = "Terrace" }))!.Room;
        foreach (var (person, seat) in new[] { (ana, 0), (ben, 1) })
        {
            await person.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own.RoomId });
            await person.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = seat });
        }
        var wish = new SwapMicOrderReq { fromSeat = new UserMicSeat { micOrder = 0 }, toSeat = new UserMicSeat { micOrder = 1 } };
        Assert.Equal((int)Enums.Code.NoRights, (await ben.Ask<SwapMicOrderRes>(Pck.ROOMMICSwap, wish)).Code);
        await ana.Ask<SwapMicOrderRes>(Pck.ROOMMICSwap, wish);
        foreach (var person in new[] { ana, ben })
        {
            await person.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq());
            Assert.Equal([Pck.ROOMNOTICEMicStat, Pck.ROOMMICNOTIFYSwap], person.Heard.TakeLast(2));
        }
        Assert.Equal([(ana.Id, 1), (ben.Id, 0)], (await ben.Ask<PullRoomStatRes>(Pck.ROOMPullStat, new PullRoomStatReq())).micLists.Select(seated => ((int)seated.Userid, seated.micOrder)));
    }

    [Fact]
    public async Task Rooms_and_people_are_found_by_name_and_number()
    {
        using var ana = await RoomClient.Open(host, "device A");
        var own = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom { Name = "Terrace 100%" }))!.Room;
        foreach (var wanted in new[] { "terrace", "100%", $"{own.RoomId}" })
            Assert.Equal(own.RoomId, Assert.Single((await ana.Ask<SearchRoomRsp>("/search/room", new SearchRoomReq { Keyword = wanted }))!.Datas).barId);
        Assert.Equal(ana.Id, Assert.Single((await ana.Ask<SearchUserRsp>("/search/user", new SearchUserReq { Keyword = $"{ana.Id}" }))!.Datas).Id);
        Assert.Empty((await ana.Ask<SearchUserRsp>("/search/user", new SearchUserReq { Keyword = "%" }))!.Datas);
        var angel = host.Play((Accounts accounts) => accounts.Create("Ángel", "", 81, 0).Id);
        Assert.Equal(angel, Assert.Single((await ana.Ask<SearchUserRsp>("/search/user", new SearchUserReq { Keyword = "ángel" }))!.Datas).Id);
        Assert.Null(await ana.Ask<RespUpgradeRoom>("/room/upgrade", new ReqUpgradeRoom()));
    }

    /// <summary>They welcome a person in his language, answer when they are mentioned, and stop when nobody is there.</summary>
    [Fact]
    public async Task The_servers_players_make_a_room_alive()
    {
        using var ana = await RoomClient.Open(host, "device A");
        host.Play((Accounts accounts) => accounts.SetLanguage(ana.Id, 3));
        var spanish = host.Play((Phrases phrases) => phrases.In(3)!);
        var name = host.Play((Accounts accounts) => accounts.Find(ana.Id)!.Name);
        var room = await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = FirstRoom });
        host.Advance(TimeSpan.FromSeconds(3));
        Assert.Contains((await ana.Next<NotifySayText>(Pck.RoomNoticeSayText)).Text, spanish.Welcome.Select(line => string.Format(null, line, name)));

        var owner = room.micLists.Single(seated => seated.micOrder == 0);
        var line = new SayTextReq { Text = "¿qué tal?" };
        line.atUsers.Add(new AtUser { userId = owner.Userid, Name = owner.Name });
        await ana.Ask<SayTextRes>(Pck.RoomSayText, line);
        host.Advance(TimeSpan.FromSeconds(20));
        NotifySayText answer;
        do
            answer = await ana.Next<NotifySayText>(Pck.RoomNoticeSayText);
        while (answer.atUsers.Count == 0);
        Assert.Equal((owner.Userid, ana.Id), (answer.User.Userid, (int)answer.atUsers[0].Userid));
        Assert.Contains(answer.Text, spanish.Answers["mood"]);

        ana.Heard.Clear();
        host.Advance(TimeSpan.FromMinutes(10));
        await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq());
        Assert.InRange(ana.Heard.Count(heard => heard == Pck.RoomNoticeSayText), 15, 60);
        // Somebody comes in every few minutes, by chance.
        for (var more = 0; more < 5 && !ana.Heard.Contains(Pck.RoomNoticeLogin); more++)
        {
            host.Advance(TimeSpan.FromMinutes(10));
            await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq());
        }
        Assert.Contains(Pck.RoomNoticeLogin, ana.Heard);

        await ana.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        // What the server does now and then goes on; the life of a room without people doesn't.
        var rests = false;
        for (var time = 0; time < 10 && !rests; time++)
        {
            host.Advance(TimeSpan.FromSeconds(10));
            rests = host.Play((ServerClock clock) => clock.UntilNext) > TimeSpan.FromSeconds(10);
        }
        Assert.True(rests);
    }

    static (int First, int Second) FreeSeats(LogInRes room) =>
        Enumerable.Range(0, 8).Except(room.micLists.Select(seated => seated.micOrder)).ToArray() is [var first, var second, ..] ? (first, second) : throw new InvalidOperationException("The room is full");

    async Task<RoomClient> Enter(string device)
    {
        var client = await RoomClient.Open(host, device);
        await client.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = FirstRoom });
        return client;
    }

    /// <summary>Each mention is told to everybody, with all that is known of the person.</summary>
    [Fact]
    public async Task A_line_names_each_guest_once_and_nobody_floods_a_room()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = 100_001 });
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = 100_001 });
        var line = new SayTextReq { Text = "hello" };
        line.atUsers.AddRange(Enumerable.Range(0, 10_000).Select(_ => new AtUser { userId = ana.Id, Name = "" }));
        await ben.Ask<SayTextRes>(Pck.RoomSayText, line);
        Assert.Single((await ana.Next<NotifySayText>(Pck.RoomNoticeSayText)).atUsers);

        var answers = new List<int>();
        for (var lines = 0; lines < 20; lines++)
            answers.Add((await ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "flood" })).Code);
        Assert.Equal((int)Enums.Code.ServerBusy, answers[^1]);
        Assert.InRange(answers.Count(code => code == Success), 5, 15);
    }

    [Fact]
    public async Task Only_the_halls_token_and_a_right_signature_open_the_rooms()
    {
        var (player, _) = await TestClient.InHall(host, "device A");
        using var stranger = new RoomClient(player, host.Settings);
        Assert.NotEqual(Success, (await stranger.LogIn("guessed")).Code);
        Assert.Null(await stranger.Ask<RespLabelList>("/room/labels", new ReqLabel(), signature: "wrong"));
        Assert.Equal(3, (await stranger.Ask<RespLabelList>("/room/labels", new ReqLabel()))!.LabelLists.Count);
        Assert.Equal(100, (await stranger.Ask<RespCreditScore>("/room/credit_score", new ReqCreditScore { UserId = 5 }))!.Score);
        await stranger.Ask<RespSetPrivate>("/room/set_private", new ReqSetPrivate { Private = UserRoomPrivate.Off });
        Assert.Equal(UserRoomPrivate.Off, (await stranger.Ask<RespGetPrivate>("/room/get_private", new ReqGetPrivate { UserId = stranger.Id }))!.Private);
    }

    /// <summary>The heartbeat as every client sends it.</summary>
    [Fact]
    public void A_frame_is_sealed_and_checked()
    {
        var settings = new DeploymentSettings();
        var frame = RoomFrameCodec.Frame((int)Pck.Heart, [], settings);
        Assert.Equal((35, "0207D000000018"), (frame.Length, Convert.ToHexString(frame[..7])));
        Assert.True(RoomFrameCodec.TryRead(frame, settings, out var command, out var body));
        Assert.Equal((2000, 0), (command, body.Length));
        for (var place = 0; place < frame.Length; place++)
        {
            frame[place] ^= 1;
            Assert.False(RoomFrameCodec.TryRead(frame, settings, out _, out _));
            frame[place] ^= 1;
        }
    }
}
