using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>Receives links from further processes of the same user that were started on the same data folder.</summary>
public sealed class LinkPipe : IDisposable
{
    const PipeOptions Options = PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous;
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(5);

    readonly CancellationTokenSource _disposal = new();
    readonly Task _listening;

    public LinkPipe(string dataFolder, LinkInbox inbox) =>
        _listening = Task.Run(() => Listen(NameFor(dataFolder), inbox));

    /// <summary>Hands a link to the game that uses this folder, and returns whether it could be reached.</summary>
    public static bool TrySend(string dataFolder, string link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", NameFor(dataFolder), PipeDirection.Out, Options);
            pipe.Connect(Timeout);
            var bytes = Encoding.UTF8.GetBytes(link);

            // One byte beyond the limit is enough for the game to refuse the link.
            pipe.Write(bytes, 0, Math.Min(bytes.Length, LinkInbox.MaxLength + 1));
            return true;
        }
        catch (Exception ex) when (ex is TimeoutException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public void Dispose()
    {
        _disposal.Cancel();
        _listening.Wait();
    }

    // On Unix, a name without a path lies in the temporary folder, whose path can be too long for a socket.
    static string NameFor(string dataFolder) =>
        (OperatingSystem.IsWindows() ? "links-" : "/tmp/links-")
        + Convert.ToHexStringLower(
            SHA256.HashData(Encoding.UTF8.GetBytes(Path.TrimEndingDirectorySeparator(dataFolder)))
        )[..24];

    async Task Listen(string name, LinkInbox inbox)
    {
        try
        {
            await using var pipe = new NamedPipeServerStream(
                name,
                PipeDirection.In,
                1,
                PipeTransmissionMode.Byte,
                Options
            );
            while (true)
            {
                await pipe.WaitForConnectionAsync(_disposal.Token);
                if (await Read(pipe) is { Length: > 0 } link)
                    inbox.Post(link);
                pipe.Disconnect();
            }
        }
        catch (OperationCanceledException) { }
        catch (Exception ex)
        {
            Log.Warning($"[Links] Links cannot be received while the game runs: {ex.Message}");
        }
    }

    /// <summary>Reads the first line. Returns <c>null</c> if the sender stalls or breaks off.</summary>
    async Task<string?> Read(Stream pipe)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(_disposal.Token);
        limit.CancelAfter(Timeout);
        var buffer = new byte[LinkInbox.MaxLength + 1];
        try
        {
            var count = await pipe.ReadAtLeastAsync(buffer, buffer.Length, throwOnEndOfStream: false, limit.Token);
            return Encoding.UTF8.GetString(buffer, 0, count).Split('\n')[0].TrimEnd('\r');
        }
        catch (Exception ex) when (ex is OperationCanceledException or IOException)
        {
            return null;
        }
    }
}
