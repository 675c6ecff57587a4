/*
 * Checks that Folders.Locate answers null for paths that climb out, are absolute or are empty, and
 * that UseProfile gives a new folder rights for its user alone but leaves those of an existing
 * one.
 */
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

    [Theory]
    [InlineData(false, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute)]
    [InlineData(true, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute | UnixFileMode.OtherRead | UnixFileMode.OtherExecute)]
    public void A_profile_is_for_its_user_alone_unless_its_folder_was_there_before(bool wasThere, UnixFileMode rights)
    {
        if (OperatingSystem.IsWindows())
            return;
        using var stage = new Stage(draw: false);
        var folder = Path.Combine(Folders.Persistent, "profile");
        if (wasThere)
        {
            Directory.CreateDirectory(folder);
            // Set after creation, because the process's umask may take rights away from a folder
            // while it is made.
            File.SetUnixFileMode(folder, rights);
        }

        Folders.UseProfile(folder);
        Assert.Equal(rights, File.GetUnixFileMode(Folders.Persistent));
    }
}
