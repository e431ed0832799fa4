using Vorna.Engine;

namespace Vorna.Tests;

public sealed class PlayerNameTests
{
    [Fact]
    public void A_name_that_fits_with_smaller_letters_is_not_cut()
    {
        TestApp.Start();
        var who = Templates.Create("Blueprints/Widgets/PlayerName", Scene.Current.Root)!.GetComponent<PlayerName>()!;
        const string Name = "Coelho Inteligente";
        var whole = who.Label.GetTextWidth(Name);
        var cut = Enumerable.Range(81, 19).Where(part =>
        {
            who.Room = whole * part / 100;
            who.Show(Name);
            return who.Label.Content != Name;
        });
        Assert.Empty(cut);
    }
}
