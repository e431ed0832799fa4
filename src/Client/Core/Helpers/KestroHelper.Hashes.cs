using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Vorna;

// Digests and signatures, in the forms that the servers check.
public static partial class KestroHelper
{
    static readonly Encoding gb2312 = CodePagesEncodingProvider.Instance.GetEncoding("gb2312")!;

    public static string MD5Encrypt(string value) => Convert.ToHexStringLower(MD5.HashData(gb2312.GetBytes(value)));

    public static string MD5EncryptUTF(string value) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(value)));

    public static string MD5Hash(this string input) => MD5EncryptUTF(input);

    /// <summary>The middle half of the digest.</summary>
    public static string MD5Encrypt16(string password) => MD5EncryptUTF(password)[8..24];

    public static string GetFileMD5(string filePath)
    {
        using var file = File.OpenRead(filePath);
        return Convert.ToHexStringLower(MD5.HashData(file));
    }

    /// <summary>In upper case, unlike the others.</summary>
    public static string Sha256(string data) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(data)));

    /// <summary>Proves that a web request comes from this client.</summary>
    public static string GetSign(string timeStamp) => MD5Encrypt($"{PlayerData.Inst.token}|{timeStamp}|{GameDefine.HttpTokenSecurity}").ToUpperInvariant();

    /// <summary>Proves that a login to a socket comes from this client.</summary>
    public static string GetSign(string[] paras, string timeStamp) =>
        MD5Encrypt($"{string.Join('+', paras)}+{PlayerData.Inst.token}+{timeStamp}+{GameDefine.WebTokenSecurity}").ToUpperInvariant();

    public static string DecodeByAes(string data, string key)
    {
        using var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return Encoding.UTF8.GetString(aes.DecryptEcb(Convert.FromBase64String(data), PaddingMode.PKCS7));
    }

    /// <summary>Sixteen binary digits for each character.</summary>
    public static string EncodingBinary(string s) => string.Concat(Encoding.Unicode.GetBytes(s).Select(part => part.ToString("b8", CultureInfo.InvariantCulture)));

    /// <summary>Reads the first run of whole groups of eight binary digits.</summary>
    public static string DecodingBinary(string s)
    {
        var digits = BinaryDigits().Match(s).Value;
        return Encoding.Unicode.GetString([.. digits.Chunk(8).Select(group => Convert.ToByte(new string(group), 2))]);
    }

    public static string ToUnicodeString(string? str) => string.Concat((str ?? "").Select(unit => $"\\u{(int)unit:x}"));

    /// <summary>Stores for which servers the next start of a debug build is, and the addresses of a server in the own network.</summary>
    public static void SaveConfigs(ServerType type, Action? finish = null)
    {
        Utils.WriteToCache($"{GameData.BuildConfig.BuildEnv}-{PersistPathFile.R}", EncodingBinary($"{(int)type}{GameData.Inst.m_deviceId}"));
        Utils.WriteToCache(PersistPathFile.IP, $"{GameDefine.HallIpPort},{GameDefine.GameIpPort},{GatewayDefine.IpUrl}");
        finish?.Invoke();
    }

    [GeneratedRegex("([01]{8})+")]
    private static partial Regex BinaryDigits();
}
