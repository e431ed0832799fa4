using System.Globalization;
using System.Security.Cryptography;

namespace Vorna;

/// <summary>Random texts for requests and device identifiers.</summary>
public static class RandomStringBuilder
{
    const string Digits = "0123456789";
    static readonly string[] classes = [Digits, "abcdefghijklmnopqrstuvwxyz", "ABCDEFGHIJKLMNOPQRSTUVWXYZ"];

    /// <summary>Digits, small and capital letters, each kind equally often.</summary>
    public static string CreateRandomStr(int length) => string.Create(length, 0, static (text, _) =>
    {
        foreach (ref var unit in text)
        {
            var letters = classes[RandomNumberGenerator.GetInt32(classes.Length)];
            unit = letters[RandomNumberGenerator.GetInt32(letters.Length)];
        }
    });

    /// <summary>Up to 18 digits.</summary>
    public static long CreateRandomNum(int length) => long.Parse(RandomNumberGenerator.GetString(Digits, length), CultureInfo.InvariantCulture);

    public static string generateNonce() => $"{GameData.Inst.m_deviceId}_{CreateRandomStr(15)}";
}

public static class TokenGenerateUtils
{
    const string Constant = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

    public static string GenerateRandomNumber(int Length) => RandomNumberGenerator.GetString(Constant, Length);

    /// <summary>Forgets all settings and gives the device a new identity.</summary>
    public static void ResetToken()
    {
        PlayerPrefs.DeleteAll();
        Utils.WriteToCache(PersistPathFile.DeviceId, GenerateRandomNumber(14));
    }
}
