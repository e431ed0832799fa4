/*
 * Puts a game of lights, a vote, flying stars and chat into one room and keeps them all going.
 * Play first sets up the models and shows their views, then sends events at fixed numbers of
 * frames, using Rooms.Say for the chat and Count for the votes.
 */
using ChatRoom;
using Xclient;

namespace Vorna.Benchmarks;

/// <summary>Everything that people play together in a room at once.</summary>
static class RoomEvening
{
    const int Seats = 8, Colours = 4, FramesForLight = 15, FramesForStars = 6, FramesForVotes = 30;

    [Moving("lit seats, flying stars, a vote and a busy chat", HasNews = true)]
    static void Play(Stage stage)
    {
        Rooms.Enter(stage);
        var (room, votes) = (RoomLogic.Inst.LogicData, VoteLogic.Inst.LogicData);
        // An hour ahead, so that the game does not end while it is measured.
        var end = TimeHelper.ServerSeconds + 3600;
        room.roomNoticeLightingGame.Value = new NoticeLightingGame { Game = new LightingGameModel { Uuid = "lights", roomId = room.roomId, endedAt = end } };
        EventManager.Inst.OnRoomLightingGameShow.Invoke();
        votes.model.Value = new RecVoteModel { Uuid = "vote", State = RecVoteState.RecVoteRunning, beginAt = TimeHelper.ServerSeconds, Duration = 3600, freeTickets = 5 };
        VoteLogic.Show(isExpanded: true);
        stage.Wait(1);
        var frames = 0;
        stage.EachFrame = () =>
        {
            frames++;
            if (frames % Rooms.FramesForLine == 0)
                Rooms.Say();
            // Seats count from 0 and colours from 1: frame 45 is the third light, for seat 3 in
            // colour 4; frame 120 is the eighth, for seat 0 in colour 1.
            if (frames % FramesForLight == 0)
                EventManager.Inst.OnSeatLight.Invoke(frames / FramesForLight % Seats, 1 + frames / FramesForLight % Colours);
            if (frames % FramesForStars == 0)
                EventManager.Inst.OnSeatStars.Invoke(frames / FramesForStars % Seats, 3);
            if (frames % FramesForVotes == 0)
                Count(votes.model.Value!, frames / FramesForVotes);
        };
    }

    /// <summary>
    /// Refills the same model and then announces it. Each round adds a point to everybody, so all
    /// scores change but the order stays: in round 4 place 1 has 74 and place 8 has 4.
    /// </summary>
    static void Count(RecVoteModel vote, int round)
    {
        vote.Users.Clear();
        vote.Users.AddRange(Enumerable.Range(1, Seats).Select(place => new VoteRankUser { userId = 1_000_000 + place, nickName = $"Guest {place}", Rank = place, Score = 10 * (Seats - place) + round }));
        EventManager.Invoke(Enums.Pck.ROOMVoteNotifyUpdate.ToString(), new NotifyVoteRankUpdate { Uuid = vote.Uuid });
    }
}
