using System.Diagnostics;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Benchmarks;

/// <summary>Voices go through the real relay of a server on this machine. The cards for sound add some milliseconds of their own.</summary>
static class Voices
{
    const int Speakers = 8, Delays = 5;

    static readonly TimeSpan measured = TimeSpan.FromSeconds(4);

    [Measured("voices")]
    static IEnumerable<Figure> Talk()
    {
        using var stage = new Stage();
        using var channel = new VoiceRoom();
        var first = channel.Join(1);
        channel.Join(2);
        var delays = Enumerable.Range(0, Delays).Select(_ => channel.MeasureDelay(first)).Order().ToArray();
        yield return new Figure("from mouth to ear", Math.Round(delays[Delays / 2]), 200) { IsAnywhere = true };

        for (var speaker = 3; speaker <= Speakers; speaker++)
            channel.Join(speaker);
        channel.LetSing(true);
        yield return new Figure("part of a core for whoever speaks and hears seven", channel.ShareOf(first, measured), 15, "%");
        yield return new Figure("pieces of sound that come too late", channel.LateShare(measured), 1, "%") { IsAnywhere = true };

        channel.LetSing(false);
        Thread.Sleep(TimeSpan.FromSeconds(1));
        yield return new Figure("part of a core while all are silent", channel.ShareOf(first, measured), 3, "%");
    }

    [Measured("the board in play while eight talk")]
    static IEnumerable<Figure> Board()
    {
        using var stage = new Stage();
        using var channel = new VoiceRoom();
        // They come before the game, which goes on without its player while nobody runs frames, and would be over.
        for (var speaker = 1; speaker <= Speakers; speaker++)
            channel.Join(speaker);
        stage.EnterGame("table").Goal = "home";
        channel.LetSing(true);
        var frames = stage.Run();
        yield return new Figure("p95 of a frame", frames.Usual, 8);
    }
}

/// <summary>People who sing to each other.</summary>
sealed class VoiceRoom : IDisposable
{
    static readonly TimeSpan moment = TimeSpan.FromSeconds(0.2);

    readonly PlayerFolder folder = new();
    readonly ServerHost server;
    readonly List<(VoiceLink Link, Singer Voice)> people = [];
    int pieces, late;
    double firstSound;

    public VoiceRoom()
    {
        server = Task.Run(() => ServerHost.StartAsync(new ServerOptions { DataFolder = Path.Combine(folder.Path, "server"), Ports = ServerPorts.Any })).Result;
        VoiceLink.OpenOutput = () => new Ear(this);
    }

    public Singer Join(int player)
    {
        var voice = new Singer { IsSinging = false };
        var isOpen = false;
        VoiceLink.OpenInput = () =>
        {
            isOpen = true;
            return voice;
        };
        var key = server.Play((VoiceRelay relay) => relay.KeyFor(player, "benchmark", static () => true));
        var link = new VoiceLink(new Uri(server.Settings.VoiceRelay), VoiceKey.Parse(key)!, player) { IsSpeaking = true };
        people.Add((link, voice));
        SpinWait.SpinUntil(() => link.IsWelcome && isOpen, TimeSpan.FromSeconds(10));
        return voice;
    }

    public void LetSing(bool sings) => people.ForEach(person => person.Voice.IsSinging = sings);

    /// <summary>Milliseconds from the first sound of a note to the other's ear.</summary>
    public double MeasureDelay(Singer singer)
    {
        firstSound = 0;
        singer.IsSinging = true;
        SpinWait.SpinUntil(() => Volatile.Read(ref firstSound) > 0, TimeSpan.FromSeconds(5));
        singer.IsSinging = false;
        Thread.Sleep(700);
        return firstSound > 0 ? firstSound - singer.NoteBegan : double.PositiveInfinity;
    }

    /// <summary>Percent of a core that somebody's thread takes for his microphone and for what he hears.</summary>
    public double ShareOf(Singer singer, TimeSpan time)
    {
        var (work, begun) = (singer.Work, Stopwatch.GetTimestamp());
        Thread.Sleep(time);
        return Math.Round((singer.Work - work) / Stopwatch.GetElapsedTime(begun).TotalMilliseconds * 100, 1);
    }

    /// <summary>
    /// Percent of the pieces of sound before which somebody had nothing left to hear. Moments count in which the threads got their processors: on a busy
    /// machine sound also breaks off when nothing is wrong with it.
    /// </summary>
    public double LateShare(TimeSpan time)
    {
        var (heard, missed, isCalm, begun) = (0, 0, false, Stopwatch.GetTimestamp());
        while (Stopwatch.GetElapsedTime(begun) < time)
        {
            var (pieces, late, waited) = (this.pieces, this.late, Processor.Waited);
            Thread.Sleep(moment);
            if (Processor.Waited - waited > Ear.Ahead * 1000)
                continue;
            isCalm = true;
            heard += this.pieces - pieces;
            missed += this.late - late;
        }
        // Where nothing is heard at all, everything comes too late.
        return heard > 0 ? Math.Round(100.0 * missed / heard, 1) : isCalm ? 100 : 0;
    }

    public void Dispose()
    {
        people.ForEach(person => person.Link.Dispose());
        Task.Run(async () => await server.DisposeAsync()).Wait();
        folder.Dispose();
    }

    public sealed class Singer : Tone
    {
        /// <summary>Milliseconds that the processor has worked for this voice.</summary>
        public double Work { get; private set; }

        public override bool TryRead(Span<float> samples)
        {
            Work = Processor.Milliseconds;
            return base.TryRead(samples);
        }
    }

    /// <summary>Notes what is heard and when.</summary>
    sealed class Ear(VoiceRoom room) : LiveSound(VoicePacket.Rate, Ahead)
    {
        public const float Ahead = 0.04f;

        const float Loud = 0.05f;

        int heard;

        public override void Add(ReadOnlySpan<float> samples)
        {
            var waiting = Ahead * VoicePacket.Rate - Room;
            Interlocked.Increment(ref room.pieces);
            if (heard++ > 2 && waiting <= 0)
                Interlocked.Increment(ref room.late);
            var first = samples.IndexOfAnyExceptInRange(-Loud, Loud);
            if (first >= 0)
                Interlocked.CompareExchange(ref room.firstSound, Tone.Now + (waiting + first) * 1000 / VoicePacket.Rate, 0);
            base.Add(samples);
        }
    }
}
