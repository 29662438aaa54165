return Engine.Desktop.DesktopGame.Run("Loopline", _ => { });
