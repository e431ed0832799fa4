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

    static void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 0.02)
            Scene.Current.Step(0.02);
    }
}
