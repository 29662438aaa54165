/*
 * Starts the game and takes it straight into the level editor with a level read from the content
 * folder. Opener does this in the background on the first state after InitState, while Play waits
 * for the editor's buttons and clicks through them.
 */
using Editor;
using Editor.Library;
using Engine.Testing;

namespace Scenes;

public sealed class EditorTestScene : TestScene
{
    public override string About => "the level editor on a shipped level; Save writes to the content folder";

    public override void Install(DependencyContainer services)
    {
        new StatesTestScene().Install(services);
        services.Bind<Opener>().Eager();
    }

    public override void Build(DependencyContainer services) { }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Resize(1280, 800);
        // The long limit covers the game's start and the switch to the editor, as nothing else
        // here waits for them.
        host.Click("Container", frames: 1200);
        host.Click("3x2");
        host.Step(10);
        shoot("");
        host.Click("Open");
        shoot("-open");
    }

    /// <summary>Enters the editor as soon as the game has started.</summary>
    sealed class Opener(IGameStateGateway gateway, IGameStateManager states, Content content, Loop loop)
    {
        bool _hasOpened;

        [EventHandler(GameStateEvent.CHANGED)]
        void OnStateChanged(GameStateEvent e)
        {
            if (!_hasOpened && e.CurrState != typeof(InitState))
                Open().Forget();
        }

        async Task Open()
        {
            // Set before the first await, because entering the editor changes the state again and
            // would otherwise open it twice.
            _hasOpened = true;
            await loop.Until(() => !states.IsSwitching);
            var text = File.ReadAllText(content.PathOf("levels/025.json"));
            var level = LevelServerData.Create(LevelFilesApiV1.ShippedGroup, "025", 1, text, null);
            await gateway.EnterEditor(new LevelEditorStateParams(level));
        }
    }
}
