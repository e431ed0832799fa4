namespace Vorna.Engine.Tests;

public class SoundFileTests
{
    /// <summary>A fifth of a second of whole waves of 450 Hz, so that the end leads into the beginning.</summary>
    [Theory]
    [InlineData("loop.mp3")]
    [InlineData("loop.ogg")]
    public async Task A_loop_has_no_gap(string name)
    {
        var clip = await Mixer.Load(Path.Combine(AppContext.BaseDirectory, "Sound", name));

        Assert.Equal((44100, 1, 8820), (clip.Rate, clip.Channels, clip.Frames));
        var loudest = clip.Samples.Max();
        for (var i = -300; i < 300; i++)
        {
            var sample = clip.Samples[(i + clip.Frames) % clip.Frames];
            Assert.Equal(Math.Sin(i * Math.PI * 2 / 98) * loudest, sample, loudest * 0.25);
        }
    }

    [Fact]
    public async Task Wav_files_of_16_bits_are_read_and_broken_ones_refused()
    {
        byte[] data = [.. "RIFF\0\0\0\0WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 2, 0, 0x40, 0x1F, 0, 0, 0, 0, 0, 0, 4, 0, 16, 0, .. "data"u8, 8, 0, 0, 0, 0, 64, 0, 192, 0, 0, 0, 128];
        var clip = await Mixer.Load("a", data);
        Assert.Equal([0.5f, -0.5f, 0, -1], clip.Samples);
        Assert.Equal((8000, 2), (clip.Rate, clip.Channels));
        await Assert.ThrowsAsync<InvalidDataException>(() => Mixer.Load("a", data[..30]));
    }
}
