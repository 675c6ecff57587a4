using Ostrel.Content;
using Xunit;

namespace Ostrel.Tests;

public class SheetTests
{
    private static readonly Dictionary<string, int> _kinds = new() { ["PN"] = 1, ["HII"] = 2 };

    [Theory]
    [InlineData("M 42\tHII region\t83.8", "type is \"HII region\" and should be one of PN, HII")]
    [InlineData("M 42\tHII\t83°", "ra_deg is \"83°\" and should be a number")]
    [InlineData("M 42\tHII", "ra_deg is \"\" and should be a number")]
    [InlineData("M 42  HII  83.8", "its fields should be parted by tabs")]
    public void What_is_wrong_with_a_row_is_told_with_its_place(string row, string expected)
    {
        var path = Path.GetTempFileName();
        File.WriteAllText(path, $"# Nebulae.\nname\ttype\tra_deg\nM 57\tPN\t283.4\n{row}\n");
        var problem = Assert.Throws<StepException>(() => new Sheet(path).Rows().Sum(row => row.One("type", _kinds) + row.NeededNumber("ra_deg")));
        File.Delete(path);
        Assert.EndsWith($"{Path.GetFileName(path)}, line 4: {expected}", problem.Message);
    }
}
