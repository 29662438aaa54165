/*
 * Runs one loopback server for each dependency container: Install creates it, installs it under
 * the listed server keys, makes it the manifest's content address and disposes it when the
 * container closes. The server gets two callbacks, which draw from the shared random generator
 * whether to answer with a 503 or to damage a reply. Each tick may also pause or resume it.
 */
using System.Text;
using Game.Services.BuiltIn;

namespace Month;

/// <summary>Puts all remote services on loopback for each start of the game, where they fail, stall and garble.</summary>
sealed class Servers(Random random, Vandal vandal) : ITick
{
    static readonly string[] Keys = [Server.Kestrane, Server.Leaderboard, "Vaultrin", "QMXServerURL"];

    readonly SaveServer _saves = new();
    LoopbackServer _server = null!;

    /// <summary>One reply in so many is damaged. Half as many fail.</summary>
    public int Odds { get; init; } = 5;

    public bool Stalls { get; init; } = true;
    public int DamagedReplies { get; private set; }
    public int Failures { get; private set; }

    public void Install(DependencyContainer project)
    {
        var manifest = project.Get<ManifestService>();
        var collector = new ScriptedService("collector", _ => Reply.Text("{}"));
        _server = new(manifest, project.Get<LeaderboardService>(), _saves, collector, project.Get<ContentService>())
        {
            Fail = Fail,
            Garble = Garble,
        };
        _server.Install(project, Keys);
        manifest.ContentAddress = _server.AddressOf("content") + "/";
        project.Bind(this, typeof(ITick)).AsIs();
        project.Closing += _ => _server.Dispose();
    }

    public void Tick(float dt)
    {
        // A running server pauses in one tick of 600 on average, a paused one resumes in one of
        // 100, so pauses are the shorter phases.
        if (Stalls && random.Next(_server.IsPaused ? 100 : 600) == 0)
            _server.IsPaused = !_server.IsPaused;
    }

    Reply? Fail(Call call)
    {
        if (random.Next(2 * Odds) > 0)
            return null;
        Failures++;
        return Reply.Text("Unavailable", 503);
    }

    Reply Garble(Call call, Reply reply)
    {
        if (random.Next(Odds) > 0)
            return reply;
        DamagedReplies++;
        // The status code is kept, so a damaged body still arrives under the code of the intact
        // reply.
        return Reply.Text(vandal.Damage(Encoding.UTF8.GetString(reply.Body)), reply.Code);
    }
}
