using System.Net;

namespace Vorna.LocalServer;

/// <summary>One player in one voice channel.</summary>
sealed class VoiceMember(int player, string channel)
{
    /// <summary>Speech comes 50 times a second, and in bursts when the line was slow.</summary>
    readonly Allowance packets = new(atOnce: 60, perSecond: 60);

    /// <summary>Whoever speaks makes a pause now and then; whoever sounds for longer plays music.</summary>
    static readonly TimeSpan Breath = TimeSpan.FromSeconds(0.2), Song = TimeSpan.FromSeconds(15);

    /// <summary>Whoever loses his seat in the middle of a word learns of it a moment later.</summary>
    static readonly TimeSpan LastWord = TimeSpan.FromSeconds(2);

    TimeSpan lastSound, soundsSince;
    long last;

    public VoiceKey Key { get; } = VoiceKey.New();
    public int Player => player;
    public string Channel => channel;

    /// <summary>
    /// Asked for each of his packets, so that whoever loses his seat is silent at once. It runs beside the thread of play and may only read what is
    /// written in one go.
    /// </summary>
    public required Func<bool> MaySpeak { get; set; }

    /// <summary>Where he has proved to be. Nothing is sent to him before.</summary>
    public EndPoint? Address { get; private set; }

    public byte[] Mark { get; private set; } = [];

    public TimeSpan LastHeard { get; private set; }

    /// <summary>False for what was sent before, or comes too often. From another address he counts anew.</summary>
    public bool Accepts(long number, EndPoint from, TimeSpan now)
    {
        if ((from.Equals(Address) && number <= last) || !packets.Take(now))
            return false;
        (last, LastHeard) = (number, now);
        return true;
    }

    public bool MaySpeakFrom(EndPoint from) => from.Equals(Address) && MaySpeak();

    public void ComeIn(EndPoint address, byte[] mark) => (Mark, Address) = (mark, address);

    /// <summary>When he last spoke without being allowed to. Nobody heard it.</summary>
    public TimeSpan? Refused { get; private set; }

    public void Refuse(TimeSpan now)
    {
        if (now - lastSound > LastWord)
            Refused = now;
    }

    public void Sound(TimeSpan now)
    {
        if (now - lastSound > Breath)
            soundsSince = now;
        lastSound = now;
    }

    public bool PlaysMusic(TimeSpan now) => now - lastSound < Breath && lastSound - soundsSince > Song;

    public void GoOut() => Address = null;
}
