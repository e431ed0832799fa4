namespace Vorna.Tests;

public class FinishedFileTests
{
    /// <summary>On Windows it can be one that looks for viruses, or makes copies.</summary>
    [Fact]
    public void What_another_program_keeps_to_itself_for_a_moment_is_read_afterwards()
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, "whole");
        var other = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None);
        var asked = 0;
        Assert.Equal("whole", FinishedFile.Read(file, place =>
        {
            if (++asked == 3)
                other.Dispose();
            return File.ReadAllText(place);
        }));
        Assert.Equal(3, asked);
        File.Delete(file);
    }
}
