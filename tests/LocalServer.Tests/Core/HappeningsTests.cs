using Microsoft.Extensions.Logging.Abstractions;
using Vorna.Tests;

namespace Vorna.LocalServer.Tests;

[Collection(nameof(WiringTests))]
public sealed class HappeningsTests
{
    [Fact]
    public void One_listener_that_fails_harms_neither_the_others_nor_the_teller()
    {
        var happenings = new Happenings(NullLogger<Happenings>.Instance);
        var heard = new List<int>();
        happenings.Add(new Broken());
        happenings.Add(new Listener(heard));
        happenings.Tell(new WentOffline(5));
        happenings.Tell(new CameOnline(6));
        Assert.Equal([5], heard);
        Assert.Single(WiringCheckAttribute.Take());
    }

    sealed class Broken
    {
        [Hears]
        static void Fail(WentOffline gone) => throw new InvalidOperationException();
    }

    sealed class Listener(List<int> heard)
    {
        [Hears]
        void Write(WentOffline gone) => heard.Add(gone.Player);
    }
}
