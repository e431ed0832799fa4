using SkiaSharp;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>How the kinds of chests look and what they are called.</summary>
static class ChestLooks
{
    /// <summary>From the plainest kind to the best.</summary>
    static readonly string[] looks = ["wood", "silver", "gold", "royal"];

    /// <summary>That of beginners is a wooden one too.</summary>
    static string LookOf(SkinChestModel chest) => looks.ElementAtOrDefault(chest.type - 1) ?? looks[0];

    extension(SkinChestModel chest)
    {
        public string Picture => $"Textures/Look/chest-{LookOf(chest)}";

        public string OpenPicture => $"Textures/Look/chest-{LookOf(chest)}-open";

        /// <summary>How it opens.</summary>
        public string Film => $"Effects/chest-{LookOf(chest)}";

        public string NameKey => $"chest_{LookOf(chest)}";

        /// <summary>How long it takes in all.</summary>
        public string Duration => THelper.MaxTimeType(chest.TimeSeconds, show1Seconds: true, showMins: true);

        /// <summary>Of its time, which is green when friends have made it shorter.</summary>
        public SKColor TimeColour(string usual, string helped) => StyleSheet.TextColour(chest.isHelpSpeed ? helped : usual) ?? SKColors.White;
    }
}
