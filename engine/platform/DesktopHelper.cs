using System.Diagnostics;

namespace Ostrel;

/// <summary>Runs the small programs by which a desktop opens what another program shows.</summary>
internal static class DesktopHelper
{
    /// <summary>False when it ends with an error. Throws where there is no such program.</summary>
    /// <param name="command">Its name.</param>
    /// <param name="arguments">What it is to open.</param>
    /// <param name="patience">It may run as long as what it opens does: one that still runs then has done its work.</param>
    public static async Task<bool> Run(string command, IEnumerable<string> arguments, TimeSpan patience)
    {
        using var helper = Process.Start(new ProcessStartInfo(command, arguments))!;
        var end = helper.WaitForExitAsync();
        return await Task.WhenAny(end, Task.Delay(patience)) != end || helper.ExitCode == 0;
    }
}
