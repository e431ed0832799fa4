/*
 * Sends pictures to a bucket and deletes them there, reporting success as a bool and failures in
 * the log. InitUpload must come first, since it supplies the bucket, region and token that the
 * other methods read from the shared model. The client is built from that model on first use and
 * kept until InitUpload runs again.
 */
using Amazon.Runtime;
using Amazon.S3;
using Amazon.S3.Model;
using Vorna;
using Vorna.Engine;

namespace AWS_S3;

/// <summary>Puts pictures into the cloud storage and takes them out again, with an access that lasts as long as the token for which it was given.</summary>
public sealed class Upload
{
    S3_Model _s3Model = new();
    AmazonS3Client? _s3Client;

    public void InitUpload(string identityPoolId, string s3Region, string s3Bucket, string roleArn, string roleSessionName, string identityId, string token)
    {
        // A kept client would go on with the credentials of the previous model; dropping it makes
        // the next request build one from the new token.
        _s3Client = null;
        _s3Model = new S3_Model
        {
            IdentityPoolId = $"{s3Region}:{identityPoolId}",
            S3Region = s3Region,
            S3Bucket = s3Bucket,
            RoleArn = roleArn,
            RoleSessionName = roleSessionName,
            IdentityId = identityId,
            Token = token,
        };
    }

    /// <returns>False when it could not be read or sent.</returns>
    public async Task<bool> UploadFile(string filePath, string pathPre)
    {
        try
        {
            // The file is read on a worker, and only its bare name becomes the key. Failures of
            // sending are caught in the other overload, so the catch here has only those of
            // reading left.
            return await UploadFile(await Workers.Run(() => FinishedFile.Read(filePath, File.ReadAllBytes)), Path.GetFileName(filePath), pathPre);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"A picture can't be read: {exception.Message}");
            return false;
        }
    }

    /// <param name="pathPre">What stands before the key, with the stroke at its end.</param>
    public async Task<bool> UploadFile(byte[] datas, string key, string pathPre)
    {
        try
        {
            // The prefix and the key are joined as they are: "a/" and "b.png" give "a/b.png",
            // while "a" would give "ab.png".
            var request = new PutObjectRequest
            {
                BucketName = _s3Model.S3Bucket,
                Key = pathPre + key,
                InputStream = new MemoryStream(datas),
                UseChunkEncoding = false,
            };
            await Client.PutObjectAsync(request);
            return true;
        }
        catch (Exception exception) when (exception is AmazonClientException or AmazonServiceException or HttpRequestException or OperationCanceledException)
        {
            Log.Error($"The storage takes no picture: {exception.Message}");
            return false;
        }
    }

    /// <summary>The storage finds them by their names; folders don't matter.</summary>
    public async Task<bool> DeleteFiles(IEnumerable<string> filePath)
    {
        try
        {
            await Client.DeleteObjectsAsync(new DeleteObjectsRequest
            {
                BucketName = _s3Model.S3Bucket,
                Objects = [.. filePath.Select(static path => new KeyVersion { Key = Path.GetFileName(path) })],
            });
            return true;
        }
        catch (Exception exception) when (exception is AmazonClientException or AmazonServiceException or HttpRequestException or OperationCanceledException)
        {
            Log.Error($"The storage keeps its pictures: {exception.Message}");
            return false;
        }
    }

    /// <summary>
    /// Building the configuration also sets the clock correction in StorageAddress, so that is
    /// taken anew with each new client, not with each request.
    /// </summary>
    AmazonS3Client Client => _s3Client ??= new AmazonS3Client(new AuthCredentials(_s3Model), Config());

    AmazonS3Config Config()
    {
        var config = StorageAddress.Set(new AmazonS3Config(), _s3Model);
        // ServiceURL is set only when the deployment names its own storage. Such a host then gets
        // the bucket in the path, as host/bucket/key, and needs no name of its own for each
        // bucket. Without it, requests go to the accelerated endpoint.
        config.ForcePathStyle = config.ServiceURL != null;
        config.UseAccelerateEndpoint = config.ServiceURL == null;
        return config;
    }
}
