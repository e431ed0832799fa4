using System.Security.Cryptography;
using System.Text;

namespace Slate.Qx.Framework.Encrypt;

/// <summary>Encrypts short texts for whoever holds the private half of a key.</summary>
public sealed class RsaHelper
{
    readonly RSA? _publicKeyRsaProvider;

    /// <param name="publicKey">Base64 of the key's SubjectPublicKeyInfo. Anything else leaves the helper without a key.</param>
    public RsaHelper(string publicKey)
    {
        var rsa = RSA.Create();
        try
        {
            rsa.ImportSubjectPublicKeyInfo(Convert.FromBase64String(publicKey), out _);
            _publicKeyRsaProvider = rsa;
        }
        catch (Exception x) when (x is FormatException or CryptographicException)
        {
            rsa.Dispose();
        }
    }

    public bool HasKey => _publicKeyRsaProvider != null;

    public string Encrypt(string text)
    {
        if (_publicKeyRsaProvider == null)
            throw new InvalidOperationException("_publicKeyRsaProvider is null");
        return Convert.ToBase64String(_publicKeyRsaProvider.Encrypt(Encoding.UTF8.GetBytes(text), RSAEncryptionPadding.Pkcs1));
    }
}
