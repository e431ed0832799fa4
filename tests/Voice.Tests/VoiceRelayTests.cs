using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Reflection;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Voices go through the real relay, over the real network of this machine.</summary>
public sealed class VoiceRelayTests : IDisposable
{
    const int Ana = 1001, Ben = 1002;

    /// <summary>Milliseconds: 200 on a quiet machine; the tests of all projects run at once.</summary>
    const int MostDelay = 1500;

    readonly TemporaryFolder folder = new();
    readonly ServerHost host;
    readonly List<VoiceLink> links = [];

    public VoiceRelayTests()
    {
        App.Restart();
        host = Task.Run(() => ServerHost.StartAsync(new ServerOptions { DataFolder = folder.Path, Ports = OwnPorts.Next(), Speed = 0 })).Result;
    }

    public void Dispose()
    {
        links.ForEach(link => link.Dispose());
        Task.Run(async () => await host.DisposeAsync()).Wait();
        folder.Dispose();
    }

    Uri Relay => new(host.Settings.VoiceRelay);

    VoiceKey KeyFor(int player, Func<bool> maySpeak, string channel = "room") =>
        VoiceKey.Parse(host.Play((VoiceRelay relay) => relay.KeyFor(player, channel, maySpeak)))!;

    VoiceLink Join(int player, bool maySpeak = true)
    {
        var link = new VoiceLink(Relay, KeyFor(player, () => maySpeak), player) { ReportsEvery = TimeSpan.FromMilliseconds(50) };
        links.Add(link);
        Until(() => link.IsWelcome);
        return link;
    }

    static void Until(Func<bool> isTrue) => Assert.True(SpinWait.SpinUntil(isTrue, TimeSpan.FromSeconds(30)));

    sealed class LateMicrophone : Tone
    {
        public bool IsClosed { get; private set; }

        public override void Dispose()
        {
            IsClosed = true;
            base.Dispose();
        }
    }

    /// <summary>What somebody hears.</summary>
    sealed class Ear() : LiveSound(VoicePacket.Rate, 0.04f)
    {
        public List<float> Heard { get; } = [];
        public long FirstAt { get; private set; }

        public override void Add(ReadOnlySpan<float> samples)
        {
            lock (Heard)
            {
                if (FirstAt == 0 && samples.ContainsAnyExceptInRange(-0.1f, 0.1f))
                    FirstAt = Stopwatch.GetTimestamp();
                if (FirstAt != 0)
                    Heard.AddRange(samples);
            }
            base.Add(samples);
        }

        public void Forget()
        {
            lock (Heard)
            {
                Heard.Clear();
                FirstAt = 0;
            }
        }

        /// <summary>How often the last samples rise above zero.</summary>
        public int Turns(int samples)
        {
            lock (Heard)
                return Enumerable.Range(0, samples).Count(back => Heard.Count > samples && Heard[^(back + 2)] < 0 && Heard[^(back + 1)] >= 0);
        }
    }

    [Fact]
    public void Whoever_leaves_while_the_system_still_asks_for_his_microphone_is_not_held_up()
    {
        using var asked = new ManualResetEventSlim();
        using var answered = new ManualResetEventSlim();
        var microphone = new LateMicrophone();
        VoiceLink.OpenInput = () =>
        {
            asked.Set();
            answered.Wait();
            return microphone;
        };
        var ana = Join(Ana);
        links.Remove(ana);
        ana.IsSpeaking = true;
        Until(() => asked.IsSet);
        var leaving = new Thread(ana.Dispose) { IsBackground = true };
        leaving.Start();
        Until(() => !leaving.IsAlive);
        answered.Set();
        // When he allows it at last, nobody listens any more.
        Until(() => microphone.IsClosed);
    }

    [Fact]
    public void A_tone_reaches_the_other_in_time_and_at_its_pitch()
    {
        var ear = new Ear();
        VoiceLink.OpenOutput = () => ear;
        VoiceLink.OpenInput = () => new Tone(pitch: 440);
        var (ana, _) = (Join(Ana), Join(Ben));
        // On a busy machine pieces come too late; one word in time and a quarter of a second without a gap are soon heard all the same.
        Until(() => DelayOfWord() is >= 20 and <= MostDelay);
        Until(() => ear.Turns(VoicePacket.Rate / 4) is >= 108 and <= 112);

        double DelayOfWord()
        {
            ana.IsSpeaking = false;
            Thread.Sleep(400);
            ear.Forget();
            var begun = Stopwatch.GetTimestamp();
            ana.IsSpeaking = true;
            Until(() => ear.FirstAt != 0);
            return Stopwatch.GetElapsedTime(begun, ear.FirstAt).TotalMilliseconds;
        }
    }

    [Fact]
    public void Whoever_loses_his_seat_is_silent_at_once()
    {
        var isSeated = true;
        VoiceLink.OpenInput = () => new Tone();
        var ana = new VoiceLink(Relay, KeyFor(Ana, () => isSeated), Ana);
        links.Add(ana);
        var heard = 0;
        Join(Ben).Speaking += speakers => heard += speakers.Count(speaker => speaker.Player == Ana);
        ana.IsSpeaking = true;
        Until(() => heard > 2);
        isSeated = false;
        // What was on its way is still heard.
        Until(() =>
        {
            heard = 0;
            Thread.Sleep(300);
            return heard == 0;
        });
        Assert.True(ana.IsSpeaking);
    }

    [Fact]
    public void Whoever_changes_his_network_is_heard_again()
    {
        VoiceLink.OpenInput = () => new Tone();
        var ana = Join(Ana);
        var heard = 0;
        Join(Ben).Speaking += speakers => heard += speakers.Count(speaker => speaker.Player == Ana);
        ana.IsSpeaking = true;
        Until(() => heard > 2);
        // A line keeps the address with which it began. When the computer has another one it sends nothing any more.
        ((Socket)typeof(VoiceLink).GetField("socket", BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(ana)!).Shutdown(SocketShutdown.Send);
        Thread.Sleep(1000);
        heard = 0;
        Until(() => heard > 2);
    }

    [Fact]
    public void Nothing_is_sent_while_nobody_speaks()
    {
        VoiceLink.OpenInput = () => new Tone { IsSinging = false };
        var ana = Join(Ana);
        var heard = 0;
        Join(Ben).Speaking += speakers => heard += speakers.Count;
        ana.IsSpeaking = true;
        Thread.Sleep(300);
        Assert.Equal(0, heard);
    }

    /// <summary>A stranger's packet: what it says, and whether the relay answers at all.</summary>
    [Theory]
    [InlineData("noise")]
    [InlineData("forged")]
    [InlineData("unknown ticket")]
    [InlineData("too long")]
    public void Strangers_get_no_answer(string packet)
    {
        var key = KeyFor(Ana, () => true);
        var bytes = new byte[VoicePacket.Longest * 2];
        var length = VoicePacket.Write(bytes, VoicePacket.Kind.Hello, packet == "unknown ticket" ? VoiceKey.New() : key, 1, new byte[VoicePacket.MarkLength]);
        if (packet == "noise")
            Random.Shared.NextBytes(bytes);
        if (packet == "forged")
            bytes[length - 1] ^= 1;
        using var stranger = new UdpClient(Relay.Host, Relay.Port);
        stranger.Client.ReceiveTimeout = 200;
        stranger.Send(bytes, packet == "too long" ? bytes.Length : length);
        var from = new IPEndPoint(IPAddress.Any, 0);
        Assert.Throws<SocketException>(() => stranger.Receive(ref from));
    }

    [Fact]
    public void Voices_go_only_to_an_address_that_has_repeated_its_mark()
    {
        VoiceLink.OpenInput = () => new Tone();
        var key = KeyFor(Ben, () => true);
        using var ben = new UdpClient(Relay.Host, Relay.Port);
        ben.Client.ReceiveTimeout = 20_000;
        var (bytes, from) = (new byte[VoicePacket.Longest], new IPEndPoint(IPAddress.Any, 0));
        ben.Send(bytes, VoicePacket.Write(bytes, VoicePacket.Kind.Hello, key, 1, new byte[VoicePacket.MarkLength]));
        var question = ben.Receive(ref from);
        Assert.Equal(VoicePacket.Kind.Prove, VoicePacket.KindOf(question));
        Join(Ana).IsSpeaking = true;
        ben.Client.ReceiveTimeout = 300;
        Assert.Throws<SocketException>(() => ben.Receive(ref from));
        ben.Client.ReceiveTimeout = 20_000;

        ben.Send(bytes, VoicePacket.Write(bytes, VoicePacket.Kind.Hello, key, 2, VoicePacket.MarkOf(question)));
        Assert.Equal(VoicePacket.Kind.Welcome, VoicePacket.KindOf(ben.Receive(ref from)));
        Assert.Equal(VoicePacket.Kind.Heard, VoicePacket.KindOf(ben.Receive(ref from)));
    }

    [Fact]
    public void Where_voices_cant_get_through_the_player_learns_it()
    {
        var isBlocked = false;
        var link = new VoiceLink(new Uri($"udp://127.0.0.1:{OwnPorts.Free}"), VoiceKey.New(), Ana);
        links.Add(link);
        link.Blocked += () => isBlocked = true;
        Until(() => isBlocked);
    }
}
