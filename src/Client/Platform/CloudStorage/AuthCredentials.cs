/*
 * Trades the web identity token of an S3_Model for temporary keys by assuming the model's role.
 * The base class asks for them when it holds none that still last, and keeps them until they
 * expire; Upload gives an instance to its storage client.
 */
using Amazon.Runtime;
using Amazon.SecurityToken;
using Amazon.SecurityToken.Model;

namespace AWS_S3;

/// <summary>The access to the storage that the token of the game's server gives, taken when first needed.</summary>
sealed class AuthCredentials(S3_Model model) : RefreshingAWSCredentials
{
    protected override CredentialsRefreshState GenerateNewCredentials() => GenerateNewCredentialsAsync().GetAwaiter().GetResult();

    protected override async Task<CredentialsRefreshState> GenerateNewCredentialsAsync()
    {
        var config = StorageAddress.Set(new AmazonSecurityTokenServiceConfig(), model);
        // The token in the request is the proof of identity, so this call needs no keys of its
        // own.
        using var tokens = new AmazonSecurityTokenServiceClient(new AnonymousAWSCredentials(), config);
        var request = new AssumeRoleWithWebIdentityRequest { RoleArn = model.RoleArn, RoleSessionName = model.RoleSessionName, WebIdentityToken = model.Token };
        var access = (await tokens.AssumeRoleWithWebIdentityAsync(request)).Credentials;
        // An answer without an expiry counts as lasting for ever, so no refresh follows.
        return new CredentialsRefreshState(access.GetCredentials(), access.Expiration ?? DateTime.MaxValue);
    }
}
