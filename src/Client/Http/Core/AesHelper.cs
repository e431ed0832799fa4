using System.Security.Cryptography;
using System.Text;

namespace Slate.Qx.Framework.Encrypt;

/// <summary>The AES forms of the JSON API. The key is always the text itself, never the bytes that it encodes.</summary>
public static class AesHelper
{
    /// <summary>Base64 of a fresh IV followed by the ciphertext.</summary>
    public static string AesEncryptText(string text, string key)
    {
        using var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        var sealedText = aes.EncryptCbc(Encoding.UTF8.GetBytes(text), aes.IV);
        return Convert.ToBase64String([.. aes.IV, .. sealedText]);
    }
}
