using System.Net;
using System.Text.Json;
using Web;

namespace Vorna.LocalServer.Tests;

public sealed class UploadTests : ServerTests
{
    static readonly byte[] largest = [0x89, (byte)'P', (byte)'N', (byte)'G', .. new byte[1024 * 1024 - 4]];

    [Fact]
    public async Task Old_pictures_go_when_a_player_sends_many_but_his_face_stays()
    {
        using var client = await TestClient.Guest(host, "device A");
        using var http = new HttpClient();
        var face = await Send(client, http);
        await client.Post("/VornaGame/AccountRelation/SetAccountAvatarNew", new() { ["imageUrl"] = face });
        var second = await Send(client, http);
        string last = "";
        for (var count = 0; count < 25; count++)
            last = await Send(client, http);

        Assert.Equal([HttpStatusCode.OK, HttpStatusCode.NotFound, HttpStatusCode.OK], [await Ask(http, face), await Ask(http, second), await Ask(http, last)]);
        Assert.InRange(Directory.GetFiles(Path.Combine(folder.Path, "uploads")).Length, 2, 21);
    }

    [Fact]
    public async Task Places_for_pictures_run_out_for_a_greedy_player_and_for_nobody_else()
    {
        using var greedy = await TestClient.Guest(host, "device A");
        using var other = await TestClient.Guest(host, "device B");
        var codes = new List<int>();
        for (var count = 0; count < 21; count++)
            codes.Add((await greedy.Post("/VornaGame/SundryInfo/GetFilePresignedUrl", []))["resultCode"]!.GetValue<int>());
        Assert.Equal((200, 500), (codes[0], codes[^1]));
        using var http = new HttpClient();
        await Send(other, http);
    }

    [Fact]
    public async Task Faces_of_many_guests_do_not_fill_the_disk()
    {
        using var client = await TestClient.Guest(host, "device A");
        host.Play((Database database) =>
        {
            database.Execute($"INSERT INTO uploads VALUES ('others', 1, {1024 * 1024 * 1024 - largest.Length}, 0)");
            database.Execute($"UPDATE players SET face = 'others' WHERE id = {client.Id}");
        });
        using var http = new HttpClient();
        Assert.Equal(HttpStatusCode.OK, await Ask(http, await Send(client, http)));
        host.Play((Database database) => database.Execute($"UPDATE uploads SET bytes = bytes + 1 WHERE key = 'others'"));
        var place = (await client.Post("/VornaGame/SundryInfo/GetFilePresignedUrl", []))["data"]!["presignedUrl"]!.GetValue<string>();
        using var refused = await http.PutAsync(place, new ByteArrayContent(largest), TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.InsufficientStorage, refused.StatusCode);
    }

    /// <summary>Each takes a block of the disk, and all are looked through whenever somebody sends one.</summary>
    [Fact]
    public async Task Nobody_keeps_thousands_of_tiny_pictures()
    {
        using var client = await TestClient.Guest(host, "device A");
        host.Play((Database database) => database.Execute($"""
            INSERT INTO uploads SELECT printf('%032x', value), {client.Id}, 4, value FROM json_each({JsonSerializer.Serialize(Enumerable.Range(1, 5000))})
            """));
        using var http = new HttpClient();
        await Send(client, http);
        Assert.InRange(host.Play((Database database) => database.Number($"SELECT count(*) FROM uploads")), 100, 1000);
    }

    [Fact]
    public async Task A_picture_stays_when_what_should_delete_it_fails()
    {
        using var client = await TestClient.Guest(host, "device A");
        using var http = new HttpClient();
        var face = await Send(client, http);
        var uploads = host.Play((Uploads uploads) => uploads);
        Assert.ThrowsAny<Exception>(() => host.Play((Database database) => database.Transaction(() =>
        {
            uploads.Forget(face);
            throw new InvalidOperationException();
        })));
        Assert.Equal(HttpStatusCode.OK, await Ask(http, face));
    }

    /// <summary>Everybody in a room looks at the same pictures while its people change them.</summary>
    [Fact]
    public async Task A_picture_that_others_look_at_can_be_replaced_and_deleted()
    {
        using var player = await RoomClient.Open(host, "device A");
        var ticket = (await player.Ask<RespS3UploadInfo>("/room/s3_upload_info", new ReqS3UploadInfo()))!.Token;
        using var http = new HttpClient();
        await Ask(HttpMethod.Put, "/rooms/a.png", new ByteArrayContent(largest));
        var address = $"{host.Settings.PictureUrl}/uploads/{Path.GetFileName(Assert.Single(Directory.GetFiles(Path.Combine(folder.Path, "uploads"))))}";
        var looking = Task.WhenAll(Enumerable.Range(0, 4).Select(_ => Task.Run(async () =>
        {
            for (var looks = 0; looks < 100; looks++)
            {
                using var seen = await http.GetAsync(address, TestContext.Current.CancellationToken);
                if (seen.StatusCode != HttpStatusCode.NotFound)
                    Assert.Equal((HttpStatusCode.OK, largest.Length), (seen.StatusCode, (await seen.Content.ReadAsByteArrayAsync(TestContext.Current.CancellationToken)).Length));
            }
        })));
        while (!looking.IsCompleted)
        {
            await Ask(HttpMethod.Put, "/rooms/a.png", new ByteArrayContent(largest));
            await Ask(HttpMethod.Put, "/rooms/a.png", new ByteArrayContent(largest));
            await Ask(HttpMethod.Post, "?delete", new StringContent("<Delete><Object><Key>a.png</Key></Object></Delete>"));
        }
        await looking;

        async Task Ask(HttpMethod method, string what, HttpContent content)
        {
            using var request = new HttpRequestMessage(method, $"{host.Settings.StorageUrl}/storage{what}") { Content = content };
            request.Headers.Add("X-Amz-Security-Token", ticket);
            using var reply = await http.SendAsync(request, TestContext.Current.CancellationToken);
            Assert.Equal(HttpStatusCode.OK, reply.StatusCode);
        }
    }

    /// <summary>A wish of half a megabyte took gigabytes, and the server with it.</summary>
    [Fact]
    public async Task A_strange_wish_to_delete_pictures_takes_no_memory()
    {
        using var player = await RoomClient.Open(host, "device A");
        var ticket = (await player.Ask<RespS3UploadInfo>("/room/s3_upload_info", new ReqS3UploadInfo()))!.Token;
        using var http = new HttpClient();
        await Delete("<Object><Key>a</Key></Object>");
        var before = GC.GetTotalAllocatedBytes(precise: true);
        await Delete(string.Concat(Enumerable.Repeat("<Key>", 2_000)) + new string('a', 200_000) + string.Concat(Enumerable.Repeat("</Key>", 2_000)));
        Assert.InRange(GC.GetTotalAllocatedBytes(precise: true) - before, 0, 200_000_000);

        async Task Delete(string wish)
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, $"{host.Settings.StorageUrl}/storage?delete") { Content = new StringContent($"<Delete>{wish}</Delete>") };
            request.Headers.Add("X-Amz-Security-Token", ticket);
            using var reply = await http.SendAsync(request, TestContext.Current.CancellationToken);
            Assert.Equal(HttpStatusCode.OK, reply.StatusCode);
        }
    }

    async Task<string> Send(TestClient client, HttpClient http)
    {
        var place = (await client.Post("/VornaGame/SundryInfo/GetFilePresignedUrl", []))["data"]!;
        using var reply = await http.PutAsync(place["presignedUrl"]!.GetValue<string>(), new ByteArrayContent(largest), TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.OK, reply.StatusCode);
        // The oldest go first.
        host.Advance(TimeSpan.FromSeconds(1));
        return place["fileKey"]!.GetValue<string>();
    }

    async Task<HttpStatusCode> Ask(HttpClient http, string key)
    {
        using var reply = await http.GetAsync($"{host.Settings.PictureUrl}/uploads/{key}", TestContext.Current.CancellationToken);
        return reply.StatusCode;
    }
}
