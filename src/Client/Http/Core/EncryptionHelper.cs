using System.Security.Cryptography;
using System.Text;
using Slate.Qx.Framework.Encrypt;
using Vorna.Engine;

namespace Vorna;

/// <summary>How HTTP requests are sealed: each under a fresh AES key that travels under the server's RSA key.</summary>
public static class EncryptionHelper
{
    const int AesKeyBytes = 24;

    static readonly AppStatic<RsaHelper?> m_rsa = new(() => null);

    /// <summary>Takes the key of the deployment. It is there once the local server has started for the first time.</summary>
    public static void InitRsaKey() => m_rsa.Value = new RsaHelper(DeploymentSettings.Current.RestPublicKey);

    /// <summary>32 characters; they are the key just as they stand.</summary>
    public static string GenerateAES() => Convert.ToBase64String(RandomNumberGenerator.GetBytes(AesKeyBytes));

    public static string EncyptByAes(string json, string aes) => AesHelper.AesEncryptText(json, aes);

    /// <summary>Whether the deployment's key is known. Before the server is found nothing can be sealed for it.</summary>
    public static bool HasKey
    {
        get
        {
            if (m_rsa.Value is not { HasKey: true } && DeploymentSettings.Current.RestPublicKey.Length > 0)
                InitRsaKey();
            return m_rsa.Value is { HasKey: true };
        }
    }

    public static string EncyptAesByRsa(string aes) => HasKey ? m_rsa.Value!.Encrypt(aes) : throw new InvalidOperationException("the server's key is not known yet");

    public static byte[] AESEncrypt(byte[] buffer, string key, string iv)
    {
        using var aes = Create(key);
        return aes.EncryptCbc(buffer, Encoding.UTF8.GetBytes(iv));
    }

    public static byte[] AESDecrypt(byte[] buffer, string key, string iv)
    {
        using var aes = Create(key);
        return aes.DecryptCbc(buffer, Encoding.UTF8.GetBytes(iv));
    }

    static Aes Create(string key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }

    /// <summary>Upper-case hexadecimal digits. The servers expect this cipher for the ids of the device.</summary>
    public static string DesEncrypt(string text)
    {
        using var des = CreateDes();
        return Convert.ToHexString(des.EncryptEcb(Encoding.UTF8.GetBytes(text), PaddingMode.PKCS7));
    }

    public static string DesDecrypt(string text)
    {
        using var des = CreateDes();
        return Encoding.UTF8.GetString(des.DecryptEcb(Convert.FromHexString(text.AsSpan(0, text.Length / 2 * 2)), PaddingMode.PKCS7));
    }

    static DES CreateDes()
    {
        var des = DES.Create();
        des.Key = Encoding.ASCII.GetBytes(DeploymentSettings.Current.DesKey);
        return des;
    }
}
