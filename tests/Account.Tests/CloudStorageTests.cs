using AWS_S3;
using Web;

namespace Vorna.Tests;

/// <summary>Pictures from rooms, on their way into the storage.</summary>
public sealed class CloudStorageTests : IDisposable
{
    static readonly byte[] picture = [0x89, (byte)'P', (byte)'N', (byte)'G', 1, 2, 3];

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    string[] Kept => Directory.Exists(Path.Combine(client.ServerFolder, "uploads")) ? Directory.GetFiles(Path.Combine(client.ServerFolder, "uploads")) : [];

    static void Admit(Upload upload, RespS3UploadInfo info, string token) =>
        upload.InitUpload(info.IdentityPoolId, info.Region, info.Bucket, info.RoleArn, "picture", info.IdentityId, token);

    [Fact]
    public void A_picture_is_stored_under_a_ticket_of_the_server_and_never_without()
    {
        TestClient.LogIn();
        var info = TestApp.Await(RoomApi.RoomS3UploadInfo(new ReqS3UploadInfo()).Async())!;
        var upload = new Upload();
        Admit(upload, info, "somebody else's");
        Assert.False(TestApp.Await(upload.UploadFile(picture, "a.png", "seats/")));
        Assert.Empty(Kept);

        Admit(upload, info, info.Token);
        Assert.True(TestApp.Await(upload.UploadFile(picture, "a.png", $"{info.UpScreenshotAddress}/")));
        Assert.Equal(picture, File.ReadAllBytes(Assert.Single(Kept)));
        Assert.False(TestApp.Await(upload.UploadFile("/no such file.png", "seats/")));

        Assert.True(TestApp.Await(upload.DeleteFiles(["anywhere/b.png"])));
        Assert.Single(Kept);
        Assert.True(TestApp.Await(upload.DeleteFiles([$"{info.UpScreenshotAddress}/a.png"])));
        Assert.Empty(Kept);
        Admit(upload, info, "somebody else's");
        Assert.False(TestApp.Await(upload.DeleteFiles(["a.png"])));

        // Whoever collects tickets keeps only the newest.
        for (var ticket = 0; ticket < 10; ticket++)
        {
            client.Server.Advance(TimeSpan.FromSeconds(1));
            TestApp.Await(RoomApi.RoomS3UploadInfo(new ReqS3UploadInfo()).Async());
        }
        Admit(upload, info, info.Token);
        Assert.False(TestApp.Await(upload.UploadFile(picture, "a.png", "seats/")));
    }
}
