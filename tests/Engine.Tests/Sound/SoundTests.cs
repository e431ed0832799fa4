using SDL;
using static SDL.SDL3;

namespace Vorna.Engine.Tests;

public class SoundTests
{
    public SoundTests()
    {
        App.Restart();
        Clock.MoveByHand();
    }

    [Fact]
    public void Without_a_card_sounds_are_silent_and_take_their_time()
    {
        var source = new Node("radio", Scene.Current.Root).AddComponent<SoundSource>();
        source.Clip = new SoundClip("a", new float[8000], 8000, 1);
        var ends = 0;
        source.onEnded.Add(() => ends++);

        source.Play();
        Run(0.5);
        source.Pause();
        Run(2);
        Assert.Equal(0.5f, source.Position, 0.05f);
        source.Unpause();
        Run(0.4);
        Assert.True(source.IsPlaying);
        Run(0.2);
        Assert.Equal((false, 1), (source.IsPlaying, ends));

        source.Loop = true;
        source.Play();
        Run(1.5);
        Assert.Equal(0.5f, source.Position, 0.05f);
        source.Node.SetActive(false);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Whoever_plugs_in_his_first_speakers_in_the_middle_of_the_game_hears_it_from_then_on()
    {
        App.Restart();
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "none"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        using var window = new GameWindow("speakers", new GameWindow.Size(270, 480));
        var heard = new List<bool>();
        var song = new HeardClip();
        var speakers = new Node("speakers", Scene.Current.Root).AddComponent<Speakers>();
        (speakers.Heard, speakers.IsPlayed) = (heard, () => song.HeardFrom >= 0);
        var source = new Node("radio", Scene.Current.Root).AddComponent<SoundSource>();
        source.Clip = song;
        source.Play();
        window.Run();
        Assert.Equal([false, true], heard);
        Assert.InRange(song.HeardFrom, 1, song.Frames);
    }

    /// <summary>Knows from which frame on it was handed to the card.</summary>
    sealed class HeardClip() : SoundClip("song", new float[8000 * 60], 8000, 1)
    {
        public int HeardFrom { get; private set; } = -1;

        public override int Read(int frame, Span<float> into)
        {
            if (HeardFrom < 0)
                HeardFrom = frame;
            return base.Read(frame, into);
        }
    }

    static void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 0.02)
            Scene.Current.Step(0.02);
    }
}

public unsafe class Speakers : Image
{
    /// <summary>On a busy machine the card asks late for what it plays.</summary>
    const int Patience = 3000;

    int frame;

    public List<bool> Heard = [];

    public Func<bool> IsPlayed = static () => true;

    protected override void OnUpdate()
    {
        if (++frame % 10 != 0 || Heard.Count == 1 && !IsPlayed() && frame < Patience)
            return;
        Heard.Add(!Mixer.IsSilent);
        if (Heard.Count == 2)
            GameWindow.CloseAll();
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "dummy"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        var plugged = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED };
        SDL_PushEvent(&plugged);
    }
}
