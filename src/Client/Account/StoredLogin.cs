using System.Security.Cryptography;
using System.Text;

namespace Vorna;

/// <summary>
/// The last login reply. It holds the token, so it lies encrypted in the settings, and its key in a file that only the owner reads.
/// </summary>
static class StoredLogin
{
    public const string Key = "UserLoginInfo";

    const string Mark = "v2:";
    const int KeyLength = 32;

    public static string KeyFile => Path.Combine(Device.PersistentDataPath, "login.key");

    /// <summary>Empty when there is none, and when it is too damaged to log in with.</summary>
    public static string Read()
    {
        var stored = PlayerPrefs.GetString(Key, "");
        if (stored.Length == 0)
            return "";
        try
        {
            var text = stored.StartsWith(Mark, StringComparison.Ordinal) ? Open(Convert.FromBase64String(stored[Mark.Length..])) : ReadScrambled(stored);
            return LoginReply.TryParse(text, out var reply) && reply.Text("token") is { Length: > 0 } ? text : throw new FormatException("it is no answer to a login");
        }
        catch (Exception x) when (x is FormatException or CryptographicException or IOException or UnauthorizedAccessException)
        {
            Debuger.LogError($"the stored login cannot be read: {x.Message}");
            return "";
        }
    }

    public static void Write(string text) => PlayerPrefs.SetString(Key, Mark + Convert.ToBase64String(Seal(text)));

    public static void Delete() => PlayerPrefs.DeleteKey(Key);

    static byte[] Seal(string text)
    {
        var plain = Encoding.UTF8.GetBytes(text);
        var nonce = RandomNumberGenerator.GetBytes(AesGcm.NonceByteSizes.MaxSize);
        var tag = new byte[AesGcm.TagByteSizes.MaxSize];
        var cipher = new byte[plain.Length];
        using var aes = new AesGcm(LoadKey(), tag.Length);
        aes.Encrypt(nonce, plain, cipher, tag);
        return [.. nonce, .. tag, .. cipher];
    }

    static string Open(ReadOnlySpan<byte> bytes)
    {
        var nonce = AesGcm.NonceByteSizes.MaxSize;
        var tag = AesGcm.TagByteSizes.MaxSize;
        if (bytes.Length < nonce + tag)
            throw new CryptographicException("too short");
        var plain = new byte[bytes.Length - nonce - tag];
        using var aes = new AesGcm(LoadKey(), tag);
        aes.Decrypt(bytes[..nonce], bytes[(nonce + tag)..], bytes.Slice(nonce, tag), plain);
        return Encoding.UTF8.GetString(plain);
    }

    /// <summary>Older versions only scrambled the text. It is sealed at the next write.</summary>
    static string ReadScrambled(string stored)
    {
        var bytes = new byte[stored.Length];
        if (!Convert.TryFromBase64String(stored, bytes, out var length))
            return stored;
        var key = DeploymentSettings.Current.OldLoginKey;
        return Encoding.UTF8.GetString([.. bytes.Take(length).Select(value => (byte)(value ^ key))]);
    }

    /// <summary>Makes one when there is none.</summary>
    internal static byte[] LoadKey()
    {
        if (File.Exists(KeyFile) && FinishedFile.Read(KeyFile, File.ReadAllBytes) is { Length: KeyLength } known)
            return known;
        var key = RandomNumberGenerator.GetBytes(KeyLength);
        SafeFile.WriteAllBytes(KeyFile, key, ownerOnly: true);
        return key;
    }
}
