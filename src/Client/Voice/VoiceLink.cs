using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Sockets;
using Concentus;
using Concentus.Enums;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A player's place in a voice channel. It sends what his microphone hears and plays what the others say, on a thread of its own that sleeps while
/// all are silent.
/// </summary>
public sealed class VoiceLink : IDisposable
{
    /// <summary>Seconds for which somebody is seen to speak. Whoever goes on is told of once a second, and whoever falls silent no more.</summary>
    public const float SpeaksFor = 1.2f;

    const float OutputAhead = 0.04f;
    const int SpeechBits = 24_000, ExpectedLoss = 10;

    /// <summary>Below this nobody speaks; and so many pieces are still sent after the last word.</summary>
    const float Quiet = 20;
    const int Afterwards = 20;

    static readonly TimeSpan Piece = TimeSpan.FromSeconds((double)VoicePacket.FrameSamples / VoicePacket.Rate);

    static readonly TimeSpan Step = TimeSpan.FromMilliseconds(5), Asks = TimeSpan.FromMilliseconds(500), StaysAwake = TimeSpan.FromSeconds(5), LongestGoodbye = TimeSpan.FromMilliseconds(300);

    static readonly AppStatic<TimeSpan> patience = new(static () => TimeSpan.FromSeconds(3));

    static readonly AppStatic<Func<SoundInput?>> openInput = new(() => () => Microphone.Open(VoicePacket.Rate));

    static readonly AppStatic<Func<LiveSound>> openOutput = new(() => () => new LiveSound(VoicePacket.Rate, OutputAhead));

    readonly ConcurrentDictionary<int, HeardVoice> voices = new();
    readonly ConcurrentDictionary<int, float> gains = new();
    readonly AutoResetEvent work = new(false);

    /// <summary>Whoever only listens needs none.</summary>
    readonly Lazy<IOpusEncoder> encoder = new(MakeEncoder);
    readonly VoiceKey key;
    readonly int self;
    readonly Uri relay;
    readonly Thread thread;
    readonly float[] heard = new float[VoicePacket.FrameSamples], mixed = new float[VoicePacket.FrameSamples], spoken = new float[VoicePacket.FrameSamples];
    readonly byte[] packet = new byte[VoicePacket.Longest], speech = new byte[VoicePacket.LongestSpeech];
    byte[] mark = new byte[VoicePacket.MarkLength];
    volatile Socket socket = NewSocket();
    volatile SentMusic? music;
    volatile bool isWelcome, isOver, isDeaf, wantsInput, isCut;
    SoundInput? input;
    LiveSound? output;
    long number = Stopwatch.GetTimestamp();
    long begun = Stopwatch.GetTimestamp(), lastHello, lastReport;
    TimeSpan musicSent;
    uint speechNumber;
    int soundsFor;
    float ownLoudness;
    bool hasGivenUp;

    /// <param name="relay">Where voices are passed on, such as udp://192.168.1.20:7410.</param>
    public VoiceLink(Uri relay, VoiceKey key, int self)
    {
        (this.relay, this.key, this.self) = (relay, key, self);
        thread = new Thread(Run) { IsBackground = true, Name = "Voice" };
        thread.Start();
    }

    /// <summary>What the player speaks into. A test or a walk speaks by itself.</summary>
    public static Func<SoundInput?> OpenInput
    {
        get => openInput.Value;
        set => openInput.Value = value;
    }

    /// <summary>When for so long nothing has come back at first, voices can't get through.</summary>
    public static TimeSpan Patience
    {
        get => patience.Value;
        set => patience.Value = value;
    }

    /// <summary>Where the others are heard. A test listens there.</summary>
    public static Func<LiveSound> OpenOutput
    {
        get => openOutput.Value;
        set => openOutput.Value = value;
    }

    /// <summary>How often it is told who speaks.</summary>
    public TimeSpan ReportsEvery { get; init; } = TimeSpan.FromMilliseconds(400);

    /// <summary>Who speaks, and how loud, from 0 to 255. Comes on another thread.</summary>
    public event Action<IReadOnlyList<(int Player, float Volume)>>? Speaking;

    /// <summary>How much of what the others say has been lost on the way, in percent. Comes on another thread, each time somebody speaks.</summary>
    public event Action<int>? Losing;

    /// <summary>Nothing has come back: voices can't get through here. It goes on trying. Comes on another thread.</summary>
    public event Action? Blocked;

    public bool IsWelcome => isWelcome;

    /// <summary>There is no microphone, or none that may be used. Comes on another thread.</summary>
    public event Action? HasNoMicrophone;

    /// <summary>Whether the microphone is to be open.</summary>
    public bool IsSpeaking
    {
        get => wantsInput;
        set
        {
            wantsInput = value;
            work.Set();
        }
    }

    /// <summary>The player hears nobody.</summary>
    public bool IsDeaf
    {
        get => isDeaf;
        set => isDeaf = value;
    }

    /// <summary>Music for the others; null ends it.</summary>
    public SentMusic? Music
    {
        set
        {
            music = value;
            musicSent = AwakeTime.Now;
            work.Set();
        }
    }

    /// <summary>How loud one of the others is for this player: 0 is not at all, 1 as he speaks.</summary>
    public void SetGain(int player, float gain) => gains[player] = gain;

    public void Dispose()
    {
        isOver = true;
        work.Set();
        // It says goodbye in a moment, unless the system still asks whether it may open the microphone, or looks for the relay.
        if (Thread.CurrentThread == thread || thread.Join(LongestGoodbye))
            work.Dispose();
    }

    static IOpusEncoder MakeEncoder()
    {
        var made = OpusCodecFactory.CreateEncoder(VoicePacket.Rate, 1, OpusApplication.OPUS_APPLICATION_VOIP);
        made.Bitrate = SpeechBits;
        made.UseInbandFEC = true;
        made.PacketLossPercent = ExpectedLoss;
        made.Complexity = 5;
        return made;
    }

    bool IsBusy => input != null || music != null || !voices.All(static voice => voice.Value.IsSilent);

    static Socket NewSocket() => new(SocketType.Dgram, ProtocolType.Udp);

    void Run()
    {
        try
        {
            socket.Connect(relay.Host, relay.Port);
            _ = Receive(socket);
            while (!isOver)
            {
                SayHello();
                Listen();
                Speak();
                Play();
                Report();
                work.WaitOne(IsBusy ? Step : isWelcome ? StaysAwake : Asks);
            }
            Send(VoicePacket.Kind.Bye, []);
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            Log.Warning($"Voices have ended: {exception.Message}");
            Blocked?.Invoke();
        }
        finally
        {
            input?.Dispose();
            output?.Dispose();
            socket.Dispose();
        }
    }

    void Send(VoicePacket.Kind kind, ReadOnlySpan<byte> content)
    {
        try
        {
            socket.Send(packet.AsSpan(0, VoicePacket.Write(packet, kind, key, ++number, content)));
        }
        catch (SocketException exception)
        {
            // The relay is away for now. It is asked again.
            (isWelcome, isCut) = (false, exception.SocketErrorCode != SocketError.ConnectionRefused);
        }
    }

    /// <summary>A line keeps the address with which it began. When the computer has got another one, only a new line leads out.</summary>
    void OpenAnew()
    {
        var (former, next) = (socket, NewSocket());
        try
        {
            next.Connect(relay.Host, relay.Port);
        }
        catch (SocketException)
        {
            next.Dispose();
            return;
        }
        (socket, isCut) = (next, false);
        former.Dispose();
        _ = Receive(next);
    }

    void SayHello()
    {
        if (Stopwatch.GetElapsedTime(lastHello) < (isWelcome ? StaysAwake : Asks))
            return;
        lastHello = Stopwatch.GetTimestamp();
        if (isCut)
            OpenAnew();
        Send(VoicePacket.Kind.Hello, mark);
        if (isWelcome || hasGivenUp || Stopwatch.GetElapsedTime(begun) < Patience)
            return;
        hasGivenUp = true;
        Blocked?.Invoke();
    }

    async Task Receive(Socket line)
    {
        var from = new byte[VoicePacket.Longest];
        while (!isOver)
        {
            try
            {
                Take(from.AsSpan(0, await line.ReceiveAsync(from).ConfigureAwait(false)));
            }
            catch (SocketException) when (!isOver && line == socket)
            {
                isWelcome = false;
                await Task.Delay(Asks).ConfigureAwait(false);
            }
            catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
            {
                return;
            }
        }
    }

    void Take(ReadOnlySpan<byte> came)
    {
        switch (VoicePacket.KindOf(came))
        {
            case VoicePacket.Kind.Prove when came.Length > VoicePacket.MarkLength:
                mark = VoicePacket.MarkOf(came).ToArray();
                begun = Stopwatch.GetTimestamp();
                lastHello = 0;
                work.Set();
                break;
            case VoicePacket.Kind.Welcome when VoicePacket.MarkOf(came).SequenceEqual(mark):
                isWelcome = true;
                break;
            case VoicePacket.Kind.Heard when VoicePacket.MarkOf(came).SequenceEqual(mark) && VoicePacket.TryReadHeard(came, out var speaker, out var words):
                var voice = voices.GetOrAdd(speaker, static _ => new HeardVoice());
                var wasSilent = voice.IsSilent;
                voice.Take(words);
                if (wasSilent)
                    work.Set();
                break;
        }
    }

    // Speaking

    /// <summary>Opens or closes the microphone here, since a system can take its time.</summary>
    void Listen()
    {
        if (wantsInput == (input != null))
            return;
        if (input != null)
        {
            input.Dispose();
            input = null;
            return;
        }
        input = OpenInput();
        if (input != null)
            return;
        wantsInput = false;
        HasNoMicrophone?.Invoke();
    }

    void Speak()
    {
        while (NextSpoken())
        {
            var loudness = Loudness.Of(spoken);
            ownLoudness = Math.Max(ownLoudness, loudness);
            soundsFor = loudness > Quiet ? Afterwards : soundsFor - 1;
            if (soundsFor <= 0 || !isWelcome)
                continue;
            BinaryPrimitives.WriteUInt32BigEndian(speech, speechNumber++);
            var length = encoder.Value.Encode(spoken, VoicePacket.FrameSamples, speech.AsSpan(HeardVoice.NumberLength), speech.Length - HeardVoice.NumberLength);
            Send(VoicePacket.Kind.Speech, speech.AsSpan(0, HeardVoice.NumberLength + length));
        }
    }

    /// <summary>The next 20 ms of microphone and music. Without a microphone the clock sets the pace.</summary>
    bool NextSpoken()
    {
        if (input is { } open)
        {
            if (!open.TryRead(spoken))
                return false;
        }
        else if (music == null || AwakeTime.Now - musicSent < Piece)
            return false;
        else
        {
            musicSent += Piece;
            Array.Clear(spoken);
        }
        if (music is { } playing && !playing.AddTo(spoken))
            Interlocked.CompareExchange(ref music, null, playing);
        return true;
    }

    // Hearing

    void Play()
    {
        if (voices.All(static voice => voice.Value.IsSilent))
        {
            output?.Dispose();
            output = null;
            return;
        }
        output ??= OpenOutput();
        while (output.Room >= VoicePacket.FrameSamples)
        {
            Array.Clear(mixed);
            foreach (var (player, voice) in voices)
                if (voice.TryHear(heard) && !isDeaf)
                    Add(gains.GetValueOrDefault(player, 1));
            output.Add(mixed);
        }
    }

    void Add(float gain)
    {
        if (gain > 0)
            for (var i = 0; i < mixed.Length; i++)
                mixed[i] = Math.Clamp(mixed[i] + heard[i] * gain, -1, 1);
    }

    void Report()
    {
        if (Stopwatch.GetElapsedTime(lastReport) < ReportsEvery)
            return;
        lastReport = Stopwatch.GetTimestamp();
        var loud = new List<(int, float)>();
        if (ownLoudness > Quiet)
            loud.Add((self, ownLoudness));
        ownLoudness = 0;
        foreach (var (player, voice) in voices)
            if (voice.TakeLoudness() is > Quiet and var volume && !isDeaf && gains.GetValueOrDefault(player, 1) > 0)
                loud.Add((player, volume));
        var (due, lost) = (0, 0);
        foreach (var (_, voice) in voices)
        {
            var counted = voice.TakeLosses();
            (due, lost) = (due + counted.Due, lost + counted.Lost);
        }
        if (due > 0)
            Losing?.Invoke(lost * 100 / due);
        if (loud.Count > 0)
            Speaking?.Invoke(loud);
    }
}
