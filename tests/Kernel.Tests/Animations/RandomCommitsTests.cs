using System.Collections;

namespace Kernel.Tests.Animations;

public class RandomCommitsTests
{
    /// <summary>Input is unlocked again whatever fails during a move.</summary>
    [Fact]
    public void Ten_thousand_random_moves_always_end_unlocked()
    {
        var screen = new TestScreen();
        var random = new Random(7);
        var models = Enumerable
            .Range(1, 30)
            .Select(id => new TestModel(id, id % 10 == 0 ? ViewKind.None : ViewKind.Normal))
            .ToArray();

        for (var move = 0; move < 10_000; move++)
        {
            screen.Commit(g => Fill(g, random, models, depth: 0));
            if (random.Next(3) == 0)
                screen.Step(random.Next(4));
            if (random.Next(50) == 0)
                screen.Graph.ClearGraph();
            if (random.Next(4) == 0)
                screen.RemoveView(models[random.Next(models.Length)]);
            if (random.Next(20) != 0)
                continue;
            screen.Host.Until(() => screen.Graph.Describe() == "", 2000);
            Assert.False(screen.Graph.IsLockedAny || screen.Graph.IsGlobalLocked || models.Any(screen.Graph.IsLocked));
        }
        Assert.Throws<InvalidOperationException>(screen.Dispose); // Dispose reports the logged errors.
    }

    static void Fill(GraphNodeList list, Random random, TestModel[] models, int depth)
    {
        for (var n = random.Next(1, 5); n > 0; n--)
        {
            var (one, two) = (models[random.Next(models.Length)], models[random.Next(models.Length)]);
            switch (random.Next(12))
            {
                case 0 when depth < 3:
                    Fill(list.AddGroup("group"), random, models, depth + 1);
                    break;
                case 1:
                    list.AddBarrier();
                    break;
                case 2:
                    list.AddFences(one, two);
                    break;
                case 3:
                    list.AddUserActionBlocker(one);
                    break;
                case 4:
                    list.Add("together", new TouchTogether(random.Next(4), one));
                    break;
                case 5:
                    list.Add("after start", new TouchAfterStart(random.Next(4), one));
                    break;
                case 6:
                    list.Add("later", new TouchLater(random.Next(4), one));
                    break;
                case 7:
                    list.Add("no model", new Count(1, null));
                    break;
                case 8:
                    list.Add("fails", new Failing(random.Next(6), one));
                    break;
                case 9 when list is GraphGroup group:
                    group.Enqueue("next", new Touch(random.Next(3), one, two));
                    break;
                case 10 when list is GraphAnimationBuilder builder:
                    builder.AddAfter("count", "beside", new Touch(1, two), (GraphAnimBuilderOptions)random.Next(4));
                    break;
                default:
                    list.Add("count", new Count(random.Next(5), one));
                    break;
            }
        }
    }

    sealed class Failing(int how, object one) : GraphAnim
    {
        [LayoutRef]
        readonly object _object = one;

        public override float TimeLimit => 0.2f;

        public override IEnumerator Play()
        {
            if (how == 0)
                throw new InvalidOperationException("first step");
            yield return null;
            if (how == 1)
                throw new InvalidOperationException("later step");
            if (how == 2)
                yield return GraphAnimationSignal.Abort;
            if (how == 3)
                yield return Parallel(Delay(0.1f), Play());
            while (true)
                yield return null;
        }

        public override void CompleteImmediately()
        {
            if (how == 4)
                throw new InvalidOperationException("end state");
        }
    }
}
