using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Vorna.Tests;

public sealed class PlainConnectionsTests
{
    public PlainConnectionsTests() => TestApp.Start();

    [Theory]
    [InlineData("http://192.168.1.20:8080", true)]
    [InlineData("http://100.100.3.4:8080", true)]
    [InlineData("http://100.128.3.4:8080", false)]
    [InlineData("http://8.8.8.8:8080", false)]
    [InlineData("https://8.8.8.8", true)]
    public void Only_the_own_networks_are_reached_without_encryption(string address, bool isAllowed) => Assert.Equal(isAllowed, PlainConnections.IsAllowed(new Uri(address)));

    [Fact]
    public void Whatever_network_this_machine_is_in_is_its_own()
    {
        foreach (var own in NetworkInterface.GetAllNetworkInterfaces().SelectMany(static network => network.GetIPProperties().UnicastAddresses).Where(static own => own.Address.AddressFamily == AddressFamily.InterNetwork))
            Assert.True(PlainConnections.IsAllowed(new Uri($"http://{own.Address}:8080")));
    }
}
