using Xunit;

namespace Ostrel.Tests;

public class FoldersTests
{
    [Theory]
    [InlineData("../README.md")]
    [InlineData("fonts/../../README.md")]
    [InlineData("/etc/passwd")]
    [InlineData("C:/Windows/win.ini")]
    [InlineData("..\\README.md")]
    [InlineData("")]
    public void Paths_that_lead_outside_find_nothing(string path) => Assert.Null(Folders.Locate(path));
}
