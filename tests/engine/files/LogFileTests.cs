/*
 * Checks the log file with real files in a temporary folder that is made for each test and deleted
 * after it. Tests write through LogFile and then read the file back, mostly by way of Texts, which
 * cuts off the time. The kill test starts this same program again as a writer that logs until it
 * is stopped.
 */
using System.Diagnostics;
using System.Text;
using Xunit;

namespace Ostrel.Tests;

public sealed class LogFileTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("tavoro").FullName;

    private string Current => Path.Combine(_folder, LogFile.Name);
    private string Old => Path.Combine(_folder, LogFile.OldName);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Two_programs_share_one_log_whose_files_never_exceed_a_megabyte_each()
    {
        // The letter takes two bytes in UTF-8, so a line has over 800 bytes and the 3000 lines
        // come to about 2.4 megabytes, more than both files may hold.
        var filler = new string('ж', 400);
        Parallel.For(0, 2, program =>
        {
            // The log is opened anew for each hundred lines, so files also change hands while the
            // other program writes.
            for (var start = 0; start < 1500; start += 100)
            {
                using var log = new LogFile { Folder = _folder };
                for (var i = start; i < start + 100; i++)
                    log.Write(i % 3 == 0 ? LogLevel.Error : LogLevel.Info, $"program {program} line {i:0000} {filler}", "");
            }
        });

        Assert.InRange(new FileInfo(Old).Length, LogFile.MostBytes / 2, LogFile.MostBytes);
        Assert.InRange(new FileInfo(Current).Length, 1, LogFile.MostBytes);
        Assert.Equal(2, Directory.GetFiles(_folder).Length);

        // The last lines of both are there, whole and in order.
        var lines = File.ReadLines(Old).Concat(File.ReadLines(Current)).ToList();
        Assert.All(lines, line => Assert.EndsWith(filler, line));
        for (var program = 0; program < 2; program++)
        {
            var numbers = lines.Where(line => line.Contains($"program {program} ")).Select(line => int.Parse(line.Split(" line ")[1][..4])).ToList();
            // What is left must be an unbroken run up to 1499: with 900 lines, the numbers 600 to
            // 1499.
            Assert.Equal(Enumerable.Range(1500 - numbers.Count, numbers.Count), numbers);
        }
    }

    [Fact]
    public void A_line_that_comes_again_and_again_is_counted()
    {
        // The block closes the log before Texts reads it, as the counts are expected at the end.
        using (var log = new LogFile { Folder = _folder })
            for (var frame = 0; frame < 200; frame++)
            {
                log.Write(LogLevel.Error, "no texture", "at Draw()");
                log.Write(LogLevel.Warning, "too slow", "");
            }

        // The two lines alternate, so repeats are counted for each text and not just for
        // neighbours: one written and 199 counted.
        Assert.Equal(["Error   no texture", "at Draw()", "Warning too slow",
            "Error   199 times more: no texture", "Warning 199 times more: too slow"], Texts());
    }

    /// <summary>It holds nobody up either: each line would otherwise try the disk.</summary>
    [Fact]
    public void What_cannot_be_written_now_waits()
    {
        var folder = Path.Combine(_folder, "later");
        using var log = new LogFile { Folder = folder };
        for (var i = 0; i < 3; i++)
            log.Write(LogLevel.Error, $"line {i}", "");
        Directory.CreateDirectory(folder);
        // Closing is the last chance for the waiting lines. The using statement closes the log
        // again, which must do no harm.
        log.Dispose();
        Assert.Equal(3, File.ReadLines(Path.Combine(folder, LogFile.Name)).Count());
    }

    /// <summary>Desktops keep what programs say in a file of the user's.</summary>
    [Fact]
    public void A_terminal_that_takes_no_line_stops_nobody()
    {
        var terminal = Console.Error;
        // On Linux this device answers every write with a full disk. Without a buffer, the error
        // comes at once.
        using var full = new FileStream("/dev/full", FileMode.Open, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
        Console.SetError(new StreamWriter(full) { AutoFlush = true });
        try
        {
            Log.Tell("A favourite wasn't saved: the disk is full.");
        }
        finally
        {
            Console.SetError(terminal);
        }
    }

    [Fact]
    public void A_kill_loses_no_error()
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        start.Environment[KilledWriter.LogVariable] = _folder;
        using var program = Process.Start(start)!;
        // The child sends a dot after each pair of lines, so ten dots mean that ten pairs were
        // written before the kill.
        for (var i = 0; i < 10; i++)
            Assert.Equal('.', program.StandardOutput.BaseStream.ReadByte());
        program.Kill();
        program.WaitForExit();

        var texts = Texts();
        for (var i = 0; i < 10; i++)
            Assert.Equal([$"Info    before {i}", $"Error   failure {i}"], texts.Skip(i * 2).Take(2));
    }

    /// <summary>Without the time, which has a fixed length.</summary>
    private List<string> Texts() =>
        [.. File.ReadLines(Current, Encoding.UTF8).Select(line => line.StartsWith("20") ? line["2026-01-01 12:00:00.000 ".Length..] : line)];
}
