using System.Buffers.Binary;
using Vorna.Engine;

namespace Vorna;

// Sounds that are kept as files.
public static partial class KestroHelper
{
    const int WavHeader = 44;

    static string SavedSounds => Path.Combine(Device.PersistentDataPath, "Sounds");

    /// <summary>Whether a skin's sound has been saved, and where. One that has no files counts as saved.</summary>
    public static bool HasSavedAudio(string skinId, out string path)
    {
        var checksum = ThemeManager.Inst.GetSkinMd5(skinId);
        path = checksum.Length == 0 ? "" : SafeFile.Inside(SavedSounds, checksum + ".wav") ?? "";
        return path.Length == 0 || File.Exists(path);
    }

    /// <summary>Takes a sound out of a bundle and keeps it as a file.</summary>
    public static async Task ExtractAndSaveAudio(AssetBundle? bundle, string audioAssetName, string saveName)
    {
        if (bundle == null || saveName.Length == 0)
            return;
        if (bundle.Load<byte[]>(audioAssetName) is not { } sound)
        {
            Log.Error($"Could not load audio clip '{audioAssetName}' from the bundle.");
            return;
        }
        try
        {
            SaveAudio(await Mixer.Load(audioAssetName, sound), saveName);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"the sound {audioAssetName} of a bundle");
        }
    }

    /// <summary>Keeps a sound so that it can be played by its file.</summary>
    public static void SaveAudio(SoundClip clip, string saveName)
    {
        if (saveName.Length > 0 && SafeFile.Inside(SavedSounds, saveName + ".wav") is { } path)
            Utils.SaveFile(path, ConvertAudioClipToWav(clip));
    }

    public static byte[] ConvertAudioClipToWav(SoundClip clip)
    {
        var frameSize = clip.Channels * sizeof(short);
        var dataSize = clip.Frames * frameSize;
        var wav = new byte[WavHeader + dataSize];
        "RIFF"u8.CopyTo(wav);
        Write(4, WavHeader - 8 + dataSize);
        "WAVEfmt "u8.CopyTo(wav.AsSpan(8));
        Write(16, 16);
        Write(20, 1 | clip.Channels << 16);
        Write(24, clip.Rate);
        Write(28, clip.Rate * frameSize);
        Write(32, frameSize | 16 << 16);
        "data"u8.CopyTo(wav.AsSpan(36));
        Write(40, dataSize);
        var samples = new float[clip.Frames * clip.Channels];
        clip.Read(0, samples);
        for (var i = 0; i < samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(wav.AsSpan(WavHeader + i * 2), (short)(samples[i] * short.MaxValue));
        return wav;

        void Write(int at, int value) => BinaryPrimitives.WriteInt32LittleEndian(wav.AsSpan(at), value);
    }
}
