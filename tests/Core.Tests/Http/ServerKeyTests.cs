using System.Security.Cryptography;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class ServerKeyTests
{
    /// <summary>The first notes for the log are written before the local server has said its key.</summary>
    [Fact]
    public void What_was_written_before_the_server_is_known_does_not_keep_its_key_out()
    {
        App.Restart();
        DeploymentSettings.Current = new DeploymentSettings();
        EncryptionHelper.InitRsaKey();
        Assert.False(EncryptionHelper.HasKey);

        using var key = RSA.Create(1024);
        DeploymentSettings.Current = new DeploymentSettings { RestPublicKey = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo()) };
        var text = EncryptionHelper.EncyptAesByRsa("secret");
        Assert.Equal("secret"u8.ToArray(), key.Decrypt(Convert.FromBase64String(text), RSAEncryptionPadding.Pkcs1));
    }
}
